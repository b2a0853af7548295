#pragma once

#include <glm/vec2.hpp>

#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

// Plays a text file of touches as a player would, one line after the other, and tells whether all of it came true:
//
//     wait HomeScreen 10
//     tap HomeScreen/Play
//     text "Good morning"
//     picture classroom.png
//
// The README lists all lines. One that can't be understood is an error before anything starts. An error that the game
// logs ends the script too, even where all lines come true.
class ScriptPlayer {
public:
    // The words of a line; what stood in quotes keeps its blanks.
    using Words = std::vector<std::string>;
    // Does a line's work: called once a frame until it answers true. An error ends the script.
    using Command = std::function<bool(ScriptPlayer&, const Words&)>;

    // Adds a kind of line. The form tells what its words look like: "saved BUCKET KEY VALUE"; see the engine's own.
    static void AddCommand(std::string form, Command command);

    // Throws std::runtime_error that names every line which is wrong.
    explicit ScriptPlayer(const std::filesystem::path& file);
    ~ScriptPlayer();
    ScriptPlayer(const ScriptPlayer&) = delete;
    ScriptPlayer& operator=(const ScriptPlayer&) = delete;

    // Goes on with the script; called before each turn of the engine. False when it is over.
    bool Step();
    // What did not come true, or the first error in the log; empty if all went well.
    std::string Failure() const;
    std::string Summary() const; // if all went well

    // For commands.
    int FramesInLine() const { return m_frames; }
    glm::vec2 origin{0}; // where the stroke of this line began
    std::optional<int> tapped; // the frame of this line in which its finger came down, if it wasn't there before
    std::function<void()> beforeEachFrame; // until a line sets another, or the script ends
    std::set<std::filesystem::path> pictureFolders; // where it has written some
    // Ends the script if the line has waited for longer than its third word says, or half a minute without one.
    void CheckPatience(const Words& words, const std::string& awaited) const;

private:
    struct Line {
        std::string place; // file and number
        std::string text;
        Words words;
        const Command* command = nullptr;
    };

    void Read(const std::filesystem::path& file, std::vector<std::filesystem::path> playedBy, std::string& mistakes);
    std::string LoggedError() const;

    std::vector<Line> m_lines;
    std::size_t m_current = 0;
    int m_frames = 0;
    std::string m_failure;

    int m_listener = 0;
    mutable std::mutex m_mutex; // any thread may log
    std::string m_loggedError; // the first
};
