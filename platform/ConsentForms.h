#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <string>

// The service that knows where the law wants players to be asked before anybody tracks them, and that asks them in a
// form of its own. Answers come in a later turn.
class ConsentForms {
public:
    struct Failure {
        int code = 0;
        std::string message;
    };
    using Answer = Callback<const std::optional<Failure>&>;

    virtual ~ConsentForms() = default;

    // What the law wants of this player, who counts as grown up. The next two tell it once the answer is here.
    virtual void RequestInfoUpdate(Answer answer) = 0;
    virtual bool IsFormAvailable() const = 0;
    virtual bool IsConsentRequired() const = 0;

    // A form is shown once, and can be shown as soon as it is loaded.
    virtual void LoadForm(Answer answer) = 0;
    virtual void ShowForm(Answer dismissed) = 0;

    // What the player has agreed to, as advertisers read it: for each of their purposes a 1 or a 0. Empty without an
    // answer.
    virtual std::string GetPurposeConsents() const = 0;
};

// On a desktop nobody has to be asked, unless OutsideWorld says so. Who wants to answer all the same finds a form in
// the game's options. What was answered stands in "consent.json" in the player's data folder.
class DesktopConsentForms : public ConsentForms {
public:
    void RequestInfoUpdate(Answer answer) override;
    bool IsFormAvailable() const override { return true; }
    bool IsConsentRequired() const override;
    void LoadForm(Answer answer) override;
    void ShowForm(Answer dismissed) override;
    std::string GetPurposeConsents() const override;

private:
    void Agree() { Close("1111111111"); }
    void Refuse() { Close("0000000000"); }
    void Close(const std::string& purposes);

    Ref<SceneObject> m_form;
    Answer m_dismissed;
};
