#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "toolkit/screens/ScreenSafeAreaScaler.h"

// Fits a canvas into the safe part of the screen, and makes the game's own known to those who put pop-ups on it.
class TovaloCanvas : public ScreenSafeAreaScaler {
public:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Rect* Fitted() const override { return m_canvas ? Rect::Of(m_canvas->Owner()) : nullptr; }
    bool HasBanner() const override { return UsesBottomSafeArea() && ScreenSafeAreaScaler::HasBanner(); }
    void RegisterGameplayCanvas();

    Ref<Canvas> m_canvas;
    Ref<Image> m_backgroundImage; // behind what the safe area leaves free
    Resource<Artwork> m_bgSprite;
    bool m_isGameplayCanvas = false;

    BOOST_DESCRIBE_CLASS(TovaloCanvas, (ScreenSafeAreaScaler), (), (),
                         (m_canvas, m_backgroundImage, m_bgSprite, m_isGameplayCanvas))
};
