/*
 * Chooses what a child carries and keeps count while it is searched. EnableItems fills
 * m_activeItems, either with all forced things or with a random draw, and hands each one this
 * controller. A found thing comes back through ItemFound, which takes it off the list, raises the
 * progress events and decides whether the child turns. The list therefore holds just what is still
 * hidden, and the questions about sides and forbidden things are answered from it.
 */
#include "minigames/scan/BodyCheckItemController.h"

#include "engine/core/Random.h"
#include "minigames/scan/ScanEvents.h"

#include <algorithm>

namespace {

constexpr float TURN_DELAY = 1; // seconds

} // namespace

BodyCheckItemController* BodyCheckItemController::Of(const Student* student)
{
    return student ? student->Owner()->GetInChildren<BodyCheckItemController>(true) : nullptr;
}

void BodyCheckItemController::OnCreated()
{
    m_student = Owner()->GetInParents<Student>();
    Owner()->ForEachInChildren<BodyCheckItem>(true, [](BodyCheckItem& item) { item.Owner()->SetActive(false); });
}

// Groups things by itemName, in order of first appearance. No group is ever empty, which front()
// relies on: a new one gets its first thing in the same statement.
std::vector<BodyCheckItemController::Kind> BodyCheckItemController::ByKind(const SceneObject* parent)
{
    std::vector<Kind> kinds;
    if (!parent)
        return kinds;
    parent->ForEachInChildren<BodyCheckItem>(true, [&kinds](BodyCheckItem& item) {
        const auto same = std::ranges::find_if(
            kinds, [&item](const Kind& kind) { return kind.front()->ItemData().itemName == item.ItemData().itemName; });
        (same == kinds.end() ? kinds.emplace_back() : *same).push_back(&item);
    });
    return kinds;
}

// An override of 0 or more wins, so 0 means surely nothing, and a negative one leaves it to
// chance. A maximum below the minimum is raised to it: 2 and 1 are drawn as 2 and 2.
int BodyCheckItemController::AmountOfKinds(const BodyCheckData& data) const
{
    if (m_student->BodyScanGoodItemsOverride() >= 0)
        return m_student->BodyScanGoodItemsOverride();
    if (Random::Chance(DesignSettings::Instance().chanceOfNoItemCharacter))
        return 0;
    return Random::Between(data.minGoodItems, std::max(data.minGoodItems, data.maxGoodItems));
}

void BodyCheckItemController::EnableItems(const BodyCheckData& data)
{
    m_activeItems.clear();
    // Forced things are all taken, without regard to kinds or areas; a single one rules out the
    // random draw.
    for (const Kind& kind : ByKind(m_forcedItemsParent.Get()))
        m_activeItems.insert(m_activeItems.end(), kind.begin(), kind.end());
    if (m_activeItems.empty()) {
        std::vector<Kind> kinds = ByKind(m_randomItemsParent.Get());
        // Shuffled before the cut, so that chance decides which kinds remain. The stable sort
        // keeps that random order among kinds with equally many places.
        Random::Shuffle(kinds);
        kinds.resize(std::min(kinds.size(), static_cast<std::size_t>(AmountOfKinds(data))));
        // Who has the least choice of places is the first to choose.
        std::ranges::stable_sort(kinds, {}, &Kind::size);
        for (const Kind& kind : kinds) {
            // The copy loses each place whose area is taken, on either side: FRONT_TORSO is 2 and
            // BACK_TORSO 7, and both leave 2 when divided by the 5 areas.
            Kind free = kind;
            std::erase_if(free, [this](const BodyCheckItem* item) {
                return std::ranges::any_of(m_activeItems, [item](const auto& taken) {
                    return BodyCheckData::AreSameArea(taken->ItemPosition(), item->ItemPosition());
                });
            });
            // A kind without a free place is left out, so a child may carry fewer things than were
            // drawn.
            if (BodyCheckItem* const item = Random::Of(free))
                m_activeItems.emplace_back(item);
        }
    }
    for (const auto& item : m_activeItems) {
        item->RegisterController(this);
        item->SetInScanner();
        item->Owner()->Parent()->SetActive(true);
        item->Owner()->SetActive(true);
    }
}

bool BodyCheckItemController::HasForbiddenItems() const
{
    return std::ranges::any_of(m_activeItems, [](const auto& item) { return item->IsForbidden(); });
}

BodyCheckItemController::Items BodyCheckItemController::ItemsOnThisSide() const
{
    Items here = m_activeItems;
    std::erase_if(
        here, [this](const auto& item) { return BodyCheckData::IsFront(item->ItemPosition()) != m_isFacingForwards; });
    return here;
}

void BodyCheckItemController::ItemFound(BodyCheckItem& bodyCheckItem)
{
    // Has to come first, as the progress, the check for what remains and the turn all read this
    // list.
    std::erase(m_activeItems, Ref(&bodyCheckItem));
    ++m_foundItems;
    m_hasFoundForbidden |= bodyCheckItem.IsForbidden();
    GameplayEvents::BodyScanItemFound.Raise(&bodyCheckItem);
    const int left = static_cast<int>(m_activeItems.size());
    // With one found and two left this is 1/3. The count was just raised, so the divisor is at
    // least 1.
    GameplayEvents::UpdatePatDownProgress.Raise(static_cast<float>(m_foundItems)
                                                / static_cast<float>(left + m_foundItems));
    if (HasActiveItemsRemaining())
        CheckForTurn();
    else
        GameplayEvents::FinishedPattingDown.Raise();
}

// With something forbidden the search is over, and nobody turns any more.
void BodyCheckItemController::CheckForTurn()
{
    if (ItemsOnThisSide().empty() && !m_hasFoundForbidden)
        Turn(!m_isFacingForwards, TURN_DELAY);
}

void BodyCheckItemController::FaceForwards()
{
    if (!m_isFacingForwards)
        Turn(true, 0);
}

void BodyCheckItemController::Turn(bool forwards, float delay)
{
    // The side changes at once and the body follows after the delay, so ItemsOnThisSide already
    // gives the other side while the child still stands.
    m_isFacingForwards = forwards;
    // Drops a turn that is still waiting; otherwise both would run, and the child would be turned
    // twice.
    StopRoutines();
    StartRoutine(TurnAfter(delay));
}

Routine BodyCheckItemController::TurnAfter(float seconds)
{
    co_await Seconds(seconds);
    m_student->Turn(!m_isFacingForwards);
}

void BodyCheckItemController::GetAwayWithIt()
{
    // These are neither reported nor taken off the list, so progress stays as it was.
    for (const auto& item : m_activeItems)
        if (item->IsForbidden())
            item->JumpOut();
}
