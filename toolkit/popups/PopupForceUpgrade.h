#pragma once

#include "toolkit/popups/PopUpBase.h"

// Stands before a game that is too old to go on with, and leads to the store.
class PopupForceUpgrade : public AddressablePopup {
public:
    static constexpr const char* PREFAB_NAME = "Prefabs/Popups/ForceUpgradePopup";

    // Whether the player has to get the new version in the store, for the store can't put it in by itself.
    void Initialized(bool shouldFallbackToCustomForceUpdate)
    {
        m_shouldFallbackToCustomForceUpdate = shouldFallbackToCustomForceUpdate;
    }

    void OnUpgradePressed();

    void OnCreated() override;

private:
    bool AllowHardBackButtonPress() const override { return false; }

    bool m_shouldFallbackToCustomForceUpdate = false;

    BOOST_DESCRIBE_CLASS(PopupForceUpgrade, (AddressablePopup), (OnUpgradePressed), (), ())
};
