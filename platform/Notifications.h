#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// A message that the device shows at its time, whether or not the program runs by then.
struct Notification {
    std::string title;
    std::string text;
    std::int64_t time = 0; // epoch milliseconds
    std::string intentData; // comes back when the player opens the program with it
    std::string smallIcon = "game_icon_small", largeIcon = "game_icon_large"; // pictures of the phone's package
};

// What a phone offers to programs that want to be heard while the player is away.
class Notifications {
public:
    struct Channel { // under which the player can silence them
        std::string id, name, description;
        int importance = 4; // high: it sounds, and shows over other programs
    };
    struct Opened {
        int id = 0;
        Notification notification;
    };

    virtual ~Notifications() = default;

    virtual bool HasPermission() = 0;
    virtual void RequestPermission(Callback<const bool&> answer) = 0; // in a later turn

    virtual void RegisterChannel(const Channel& channel) = 0;
    virtual int Send(const Notification& notification, const std::string& channelId) = 0; // its id
    virtual void Cancel(int id) = 0; // also if it is on the screen already
    virtual void CancelAll() = 0;

    // The one with which the player has opened the program or come back to it.
    virtual std::optional<Opened> GetLastOpened() = 0;
};

// A desktop shows none, but plays a phone that does. What it holds outlives the program, and "notifications.jsonl" in
// the player's data folder tells what was planned, forgotten and shown. Whether the player allows them, and by which
// one the player comes back, OutsideWorld says.
class DesktopNotifications : public Notifications {
public:
    DesktopNotifications();
    ~DesktopNotifications() override;
    DesktopNotifications(const DesktopNotifications&) = delete;
    DesktopNotifications& operator=(const DesktopNotifications&) = delete;

    bool HasPermission() override;
    void RequestPermission(Callback<const bool&> answer) override;
    void RegisterChannel(const Channel&) override { }
    int Send(const Notification& notification, const std::string& channelId) override;
    void Cancel(int id) override;
    void CancelAll() override;
    std::optional<Opened> GetLastOpened() override;

    struct Held {
        int id = 0;
        Notification notification;
        bool isShown = false;
    };
    struct Phone {
        bool isAllowed = false; // whoever was asked said yes
        int lastId = 0;
        std::vector<Held> held;
    };

private:
    void TakeTurn();
    void ShowWhatIsDue();
    void NoteOpened();
    void Forget(const std::function<bool(const Held&)>& which);
    void Keep() const;

    Phone m_phone;
    Callback<const bool&> m_question; // whoever asks for permission
    std::optional<Opened> m_lastOpened; // also when it has gone from the screen
};
