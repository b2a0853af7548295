#pragma once

#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

// A piece of clothing on the teacher, to be seen while an outfit that it belongs to is worn. It decides for itself,
// whenever the player puts something on or gets something new.
class CosmeticItem : public Component {
public:
    const std::vector<std::string>& ClientIds() const { return m_clientIds; } // of the outfits

    void Setup(const std::string& clientID); // what is worn; from here on it listens
    void Wear(const std::string& clientID); // whoever can wear it
    void ToggleCosmetic(bool enabled, const std::string& clientID); // off is only for a while
    void ClearDelegates();

    void OnEnabled() override;
    void OnDestroyed() override { ClearDelegates(); }

private:
    void CheckEnable(const std::string& clientID, const std::string& inventoryID);

    std::vector<std::string> m_clientIds;
    bool m_cosmeticEnabled = true;

    BOOST_DESCRIBE_CLASS(CosmeticItem, (Component), (), (), (m_clientIds, m_cosmeticEnabled))
};
