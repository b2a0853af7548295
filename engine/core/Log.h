#pragma once

#include <functional>
#include <string>
#include <string_view>

enum class LogKind { Message, Warning, Error, Exception };

// The program's one road for telling what happened. Any thread may write; a listener hears every line on the thread
// that wrote it, so it must be quick and must not write lines itself.
//
// Errors and warnings are read after their prefix: "ERROR: there is no sound in Bell".
class Log {
public:
    using Listener = std::function<void(LogKind, std::string_view text)>;

    static void Message(std::string_view text) { Write(LogKind::Message, text); }
    static void Warning(std::string_view text) { Write(LogKind::Warning, text); }
    static void Error(std::string_view text) { Write(LogKind::Error, text); }
    static void Write(LogKind kind, std::string_view text);

    // Returns a number for RemoveListener.
    static int AddListener(Listener listener);
    static void RemoveListener(int id);

    // Lines still reach the listeners when the console is off.
    static void SetConsole(bool on);
};
