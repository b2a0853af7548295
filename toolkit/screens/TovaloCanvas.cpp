/*
 * Makes a gameplay canvas known to the core's interface, at once if the core exists by then and
 * otherwise when the SDK reports that it is initialised.
 */
#include "toolkit/screens/TovaloCanvas.h"

#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "toolkit/popups/CoreUI.h"

void TovaloCanvas::OnCreated()
{
    ScreenSafeAreaScaler::OnCreated();
    if (!m_canvas)
        Debugger::Error("TovaloCanvas - Canvas is not set");
    if (m_isGameplayCanvas && Riredara::Core) {
        RegisterGameplayCanvas();
    } else if (m_isGameplayCanvas) {
        Debugger::Log("Delaying gameplay canvas setup until splash screen ends", SharedSystems::CORE);
        CoreEvents::OnSdkInitialised += {this, &TovaloCanvas::RegisterGameplayCanvas};
    }
    // Without a sprite the image's whole object is switched off, so that no empty picture is
    // drawn.
    if (m_backgroundImage && m_bgSprite.Path().empty())
        m_backgroundImage->Owner()->SetActive(false);
    else if (m_backgroundImage)
        m_backgroundImage->SetPicture(m_bgSprite.Path());
}

void TovaloCanvas::OnDestroyed()
{
    ScreenSafeAreaScaler::OnDestroyed();
    // The canvas may go while it still waits for the SDK, and the event would then call a
    // destroyed object.
    CoreEvents::OnSdkInitialised -= {this, &TovaloCanvas::RegisterGameplayCanvas};
}

void TovaloCanvas::RegisterGameplayCanvas()
{
    CoreEvents::OnSdkInitialised -= {this, &TovaloCanvas::RegisterGameplayCanvas};
    Riredara::Core->ui->SetGameplayCanvas(m_canvas.Get());
}
