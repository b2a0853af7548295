#pragma once

#include "engine/scene/SceneObject.h"
#include "game/analytics/AnalyticsObjectBase.h"

#include <optional>

// Stands beside a button that offers something for a video, and tells the publisher whether it was taken when the offer
// goes.
class InGameRVOfferedAnalyticsButton : public Component {
public:
    static constexpr const char* EVENT_NAME = "in_game_rv_offered";

    void SetOfferReward(const std::string& value) { m_offerReward = value; }
    void SetAdLocation(const std::string& adLocation) { m_adLocation = adLocation; }

    void OnCreated() override;
    void OnStarted() override { m_event.emplace(EVENT_NAME); }
    void OnDestroyed() override;

private:
    void Accept() { m_accepted = true; }

    std::string m_offerReward, m_adLocation;

    bool m_accepted = false;
    std::optional<AnalyticsObjectBase> m_event; // while it is open

    BOOST_DESCRIBE_CLASS(InGameRVOfferedAnalyticsButton, (Component), (), (), (m_offerReward, m_adLocation))
};
