#pragma once

#include "crosspromo/adflow/CreativeRendererBase.h"

// The end of an ad: the game's icon and name, and the way to the store. If nobody touches it, it goes that way by
// itself.
class EndCardCreativeRenderer : public CreativeRendererBase {
public:
    bool SupportsSmartBanner() const override { return false; }
    bool AutoClickAllowed() const override { return true; }
    CountdownButton* GetCloseButton() const override { return m_closeButton.Get(); }

    bool StartRendering() override;
    void StopRendering() override;

private:
    Ref<CountdownButton> m_closeButton;
};
