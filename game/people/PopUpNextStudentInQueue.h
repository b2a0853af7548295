#pragma once

#include "toolkit/popups/PopUpBase.h"
#include "toolkit/widgets/AnimatorHelper.h"

// Between two children at the desk: who is done, and a button that calls the next one after an ad.
class PopUpNextStudentInQueue : public PopUpBase {
public:
    // False if it can't be shown; then nobody calls the next one.
    static bool Show(Callback<> buttonPressedCallback);
    void OnButtonPressed();

    void OnStarted() override;

protected:
    bool AllowHardBackButtonPress() const override { return false; } // the class would wait for ever

private:
    Routine TickOff();

    Ref<SceneObject> m_studentIconGroupParent;
    Resource<Template> m_studentIcon;
    Callback<> m_buttonPressedCallback;

    BOOST_DESCRIBE_CLASS(PopUpNextStudentInQueue, (PopUpBase), (OnButtonPressed), (),
                         (m_studentIconGroupParent, m_studentIcon))
};
