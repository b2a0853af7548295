#pragma once

#include "game/people/Student.h"
#include "minigames/scan/BodyCheckItem.h"

// The pockets of a child. They hold some of the things below its object, chosen anew when the child enters the scanner;
// the search goes through the front ones first, then the child turns round.
class BodyCheckItemController : public Component {
public:
    using Items = std::vector<Ref<BodyCheckItem>>;

    static BodyCheckItemController* Of(const Student* student);

    void EnableItems(const BodyCheckData& data);
    const Items& GetAllItemsForCharacter() const { return m_activeItems; } // that are still to be found
    bool HasActiveItemsRemaining() const { return !m_activeItems.empty(); }
    bool HasForbiddenItems() const; // among them
    Items ItemsOnThisSide() const; // the same, where the search is now
    bool IsFacingForwards() const { return m_isFacingForwards; }

    void CheckForTurn(); // nothing is left on this side
    void ItemFound(BodyCheckItem& bodyCheckItem);
    void FaceForwards(); // the search is over
    void GetAwayWithIt(); // what was missed looks out of the pocket, behind the player's back

    void OnCreated() override;

private:
    // The things of one kind, of which a child never carries more than one.
    using Kind = std::vector<BodyCheckItem*>;

    static std::vector<Kind> ByKind(const SceneObject* parent);
    int AmountOfKinds(const BodyCheckData& data) const;
    void Turn(bool forwards, float delay);
    Routine TurnAfter(float seconds);

    Ref<SceneObject> m_forcedItemsParent; // what is always carried, if there is anything; else
    Ref<SceneObject> m_randomItemsParent; // what may be

    Ref<Student> m_student;
    Items m_activeItems;
    int m_foundItems = 0;
    bool m_hasFoundForbidden = false;
    bool m_isFacingForwards = true;

    BOOST_DESCRIBE_CLASS(BodyCheckItemController, (Component), (), (), (m_forcedItemsParent, m_randomItemsParent))
};
