#pragma once

#include "engine/ui/Label.h"
#include "screens/toolbar/TabToolbarButton.h"

// The number of news on a tab. Most are no news any more once the player has looked.
class TabNotification : public Component {
public:
    void SetNotificationActive(bool enable);

    void OnCreated() override;

private:
    bool IsOwn(int tab) const { return m_tab && m_tab->TabIndex() == tab; }
    void Add(int tab, bool sticky);
    void Clear(int tab);
    void Look(int tab, bool immediately);

    Ref<TabToolbarButton> m_tab; // without one, that above it
    Ref<SceneObject> m_notificationObject; // may be missing
    Ref<Label> m_text;
    std::vector<bool> m_notifications; // whether each stays

    BOOST_DESCRIBE_CLASS(TabNotification, (Component), (), (), (m_tab, m_notificationObject, m_text))
};
