#pragma once

#include "engine/ui/Rect.h"

// Keeps a rectangle that covers the screen out of what cameras, rounded corners and banner ads take away.
class ScreenSafeAreaScaler : public Component {
public:
    void OnCreated() override;
    void OnStarted() override { Fit(); }

protected:
    virtual Rect* Fitted() const { return Rect::Of(Owner()); }
    virtual bool HasBanner() const;
    bool UsesBottomSafeArea() const { return m_useBottomSafeArea; }

private:
    void Fit();

    bool m_useTopSafeArea = true;
    bool m_useBottomSafeArea = true;
    bool m_useLeftSafeArea = true;
    bool m_useRightSafeArea = true;
    bool m_adjustBottomToBanners = false;
    bool m_adjustToBannersDynamically = false; // follows them while they come and go

    BOOST_DESCRIBE_CLASS(ScreenSafeAreaScaler, (Component), (), (),
                         (m_useTopSafeArea, m_useBottomSafeArea, m_useLeftSafeArea, m_useRightSafeArea,
                          m_adjustBottomToBanners, m_adjustToBannersDynamically))
};
