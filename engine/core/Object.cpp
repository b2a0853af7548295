/*
 * Keeps a table of life numbers, one slot for each object in memory; slots are reused, numbers
 * count on.
 */
#include "engine/core/Object.h"

#include <vector>

namespace {

// Never freed: references of other statics may be asked while the program ends.
std::vector<std::uint32_t>& s_lives = *new std::vector<std::uint32_t>;
std::vector<std::uint32_t>& s_freeSlots = *new std::vector<std::uint32_t>;
std::uint32_t s_lastLife = 0;

} // namespace

std::uint32_t* Object::Lives::Table()
{
    return s_lives.data();
}

Object::Object()
    : m_life(++s_lastLife)
{
    if (s_freeSlots.empty()) {
        m_slot = static_cast<std::uint32_t>(s_lives.size());
        s_lives.push_back(m_life);
    } else {
        m_slot = s_freeSlots.back();
        s_freeSlots.pop_back();
        // The new number keeps a Ref to the slot's former object from matching.
        s_lives[m_slot] = m_life;
    }
}

Object::~Object()
{
    s_lives[m_slot] = 0;
    s_freeSlots.push_back(m_slot);
}

void Object::EndLife()
{
    m_alive = false;
    // The slot isn't freed here, since the memory may outlast the life; the destructor does that,
    // once.
    s_lives[m_slot] = 0;
}
