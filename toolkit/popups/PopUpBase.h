#pragma once

#include "boot/Debugger.h"
#include "boot/PrefabTypes.h"
#include "engine/content/Template.h"
#include "engine/core/Callback.h"

#include <string>
#include <string_view>
#include <utility>

class PlayerPopupSchema;

// Something that opens over the game, is answered by the player and goes: information, questions, offers. It plays the
// states "Intro" and "Outro" if there is an AnimatorHelper on its object that knows them.
//
//     PopUpBase::ShowPopup<SettingsPopUp>("Prefabs/Popups/PopUp-Settings", {this, &HomeScreen::ShowMoney});
class PopUpBase : public Component {
public:
    // The callback comes once, when the pop-up has been closed. It stands on the core canvas, above all that belongs to
    // the game, or on the game's own. Null if it can't be shown; the callback never comes then.
    template <class T>
    static T* ShowPopup(const Template* model, Callback<> closedCallback = {}, bool useCoreCanvas = true)
    {
        SceneObject* const shown = Instantiate(model, useCoreCanvas);
        T* const popUp = shown ? shown->Get<T>() : nullptr;
        if (popUp)
            popUp->Initialise(std::move(closedCallback));
        else if (shown)
            GiveUp(*shown);
        return popUp;
    }
    template <class T>
    static T* ShowPopup(std::string_view templatePath, Callback<> closedCallback = {}, bool useCoreCanvas = true)
    {
        const Template* const model = Template::Load(templatePath);
        Debugger::Assert(model, "model is null from prefab name: " + std::string(templatePath));
        return model ? ShowPopup<T>(model, std::move(closedCallback), useCoreCanvas) : nullptr;
    }
    template <class T>
    static T* ShowPopup(AddressablePrefab& prefab, Callback<> closedCallback = {}, bool useCoreCanvas = true)
    {
        T* const popUp = ShowPopup<T>(prefab.LoadPrefab(), std::move(closedCallback), useCoreCanvas);
        if (popUp)
            popUp->m_prefab = &prefab;
        else
            prefab.Unload();
        return popUp;
    }

    // Once is enough; while it closes, nothing happens.
    void Close(bool playAudio);
    void OnClosedPopUpPressed(); // for its close button

    static bool IsTherePopupActive() { return s_popupsActive > 0; }
    static int NumPopupsActive() { return s_popupsActive; }

    void OnDestroyed() override;

protected:
    virtual void FinishedIntroAnimation() { }
    virtual bool AllowHardBackButtonPress() const { return true; }
    virtual void CloseByBackKey() { Close(true); }

    // The callback comes at once if there is no such state.
    void PlayAnimation(const std::string& name, Callback<> onFinished);
    void DisableAllButtons();
    bool IsClosing() const { return m_isClosing; }

    // For analytics: that it was open, and how it was closed. Null if nobody wants to know.
    virtual bool IsReported() const { return true; } // if not, it tells of itself
    PlayerPopupSchema* GetSchema() const;

private:
    static SceneObject* Instantiate(const Template* model, bool useCoreCanvas);
    static void GiveUp(SceneObject& shown);
    void Initialise(Callback<> closedCallback);

    void CreateSchema();
    void CloseSchema();
    void FinishClosing();
    void TakeBackPress();

    static inline int s_popupsActive = 0;

    Callback<> m_closedcallback;
    int m_analyticSchemaKey = -1;
    bool m_initialised = false;
    bool m_isClosing = false;

    BOOST_DESCRIBE_CLASS(PopUpBase, (Component), (OnClosedPopUpPressed), (), ())
};

// A pop-up whose template may be one of PrefabTypes. Then that is let go of with it.
class AddressablePopup : public PopUpBase {
public:
    void OnDestroyed() override
    {
        PopUpBase::OnDestroyed();
        UnloadPrefab();
    }

private:
    friend class PopUpBase;

    virtual void UnloadPrefab()
    {
        if (m_prefab)
            m_prefab->Unload();
    }

    AddressablePrefab* m_prefab = nullptr; // it was shown from

    BOOST_DESCRIBE_CLASS(AddressablePopup, (PopUpBase), (), (), ())
};
