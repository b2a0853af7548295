#pragma once

#include "engine/ui/RawImage.h"
#include "game/widgets/PublishingBanner.h"

// The same with a picture that the publisher can change at any time. It hides while there is nowhere to lead.
class PublishButton : public PublishingBanner {
public:
    void OnPublishPressed() { Open(); }

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Ref<RawImage> m_banner;

    BOOST_DESCRIBE_CLASS(PublishButton, (PublishingBanner), (OnPublishPressed), (), (m_banner))
};
