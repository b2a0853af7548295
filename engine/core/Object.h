#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>

#include <atomic>
#include <cstdint>

// Memory that several owners share; the last one to let go frees it.
class Counted {
public:
    Counted() = default;
    Counted(const Counted&) = delete;
    Counted& operator=(const Counted&) = delete;

    bool IsShared() const { return m_owners.load(std::memory_order_acquire) > 1; }

protected:
    virtual ~Counted() = default;

private:
    friend void intrusive_ptr_add_ref(const Counted* counted)
    {
        counted->m_owners.fetch_add(1, std::memory_order_relaxed);
    }
    friend void intrusive_ptr_release(const Counted* counted)
    {
        if (counted->m_owners.fetch_sub(1, std::memory_order_acq_rel) == 1)
            delete counted;
    }

    mutable std::atomic<std::uint32_t> m_owners = 0;
};

template <class T> using Keep = boost::intrusive_ptr<T>;

// A scene object or component. Its life and its memory end at different moments: Destroy ends the life, and every Ref
// reads as empty from then on; the memory stays while a Keep holds it, so that the late answer of an outside service
// can still be taken by the component that asked.
// Objects are made and destroyed on the main thread.
class Object : public Counted {
public:
    bool IsAlive() const { return m_alive; }

    // Unique among the objects of a run, never 0.
    std::uint32_t InstanceId() const { return m_life; }

protected:
    Object();
    ~Object() override;

    void EndLife();

private:
    template <class T> friend class Ref;

    // One entry for each object whose memory is in use. A Ref compares its life number with the entry's, so it needs
    // no memory of its target to know that the target is gone.
    struct Lives {
        static std::uint32_t* Table();
    };

    std::uint32_t m_slot;
    std::uint32_t m_life;
    bool m_alive = true;
};
