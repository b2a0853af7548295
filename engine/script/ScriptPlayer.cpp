/*
 * Binds each line of a script to the first command whose form fits its words, then works through
 * the lines in order. The constructor gathers all mistakes before it throws, so nothing runs from
 * a script that has one. Step calls the current line's command, goes straight on when it answers
 * true, and otherwise tries it again in the next frame. Logged errors, kept under a mutex, are
 * looked at before each call.
 */
#include "engine/script/ScriptPlayer.h"

#include "engine/core/Log.h"
#include "engine/core/ParseNumber.h"
#include "engine/script/ScriptCommands.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <deque>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace {

struct Form {
    ScriptPlayer::Words words;
    ScriptPlayer::Command command;
};

std::deque<Form>& Forms()
{
    // A deque leaves its elements in place when one is added at the end, so the pointers that
    // lines hold to commands stay good.
    static std::deque<Form> forms; // a script that has been read refers to them
    return forms;
}

// Blanks part the words, quotes hold them together, # begins a comment.
ScriptPlayer::Words Split(const std::string& line)
{
    ScriptPlayer::Words words;
    std::istringstream in(line);
    while (in >> std::ws && in.peek() != '#' && in.peek() != EOF) {
        std::string word;
        if (in.peek() == '"') {
            in.get();
            std::getline(in, word, '"');
        } else {
            in >> word;
        }
        words.push_back(std::move(word));
    }
    return words;
}

// In a form, small letters stand for themselves, X, Y, N and SECONDS for numbers, NAME for any word that is none, and
// other capitals for any word. "..." repeats the two words before it, and what is in brackets may be missing.
bool Fits(const ScriptPlayer::Words& form, const ScriptPlayer::Words& words)
{
    const auto isNumber = [&](std::size_t i) { return i < words.size() && ParseNumber<double>(words[i]); };
    std::size_t at = 0;
    // The form X Y ... [SECONDS] fits 1 2 3 4 5: X and Y take two, the dots take 3 4, the brackets
    // the 5. With 1 2 3 4 the brackets take nothing.
    for (const std::string& expected : form) {
        if (expected == "...") {
            while (isNumber(at) && isNumber(at + 1))
                at += 2;
        } else if (expected.front() == '[') {
            at += isNumber(at);
        } else if (at == words.size()) {
            return false;
        } else if (expected == "X" || expected == "Y" || expected == "N" || expected == "SECONDS") {
            if (!isNumber(at++))
                return false;
        } else if (expected.front() >= 'a' ? words[at++] != expected : isNumber(at++) && expected == "NAME") {
            return false;
        }
    }
    return at == words.size();
}

} // namespace

// Forms are tried in the order they were added: where two fit a line, the earlier one wins.
void ScriptPlayer::AddCommand(std::string form, Command command)
{
    Forms().push_back({Split(form), std::move(command)});
}

ScriptPlayer::ScriptPlayer(const std::filesystem::path& file)
{
    static const bool addedOnce = (AddScriptCommands(), true);
    static_cast<void>(addedOnce);

    std::string mistakes;
    Read(file, {}, mistakes);
    if (!mistakes.empty())
        throw std::runtime_error("the script has mistakes:" + mistakes);
    // This comes after the throw: a constructor that throws gets no destructor call, and the
    // listener would outlive its object.
    m_listener = Log::AddListener([this](LogKind kind, std::string_view text) {
        if (kind < LogKind::Error)
            return;
        const std::lock_guard lock(m_mutex);
        if (m_loggedError.empty())
            m_loggedError = "the game has logged an error: " + std::string(text);
    });
}

ScriptPlayer::~ScriptPlayer()
{
    Log::RemoveListener(m_listener);
}

// Lines of a played file go into m_lines where the play line stood. playedBy is a copy, the chain
// that led here: a file may be played twice in a row, but not from within itself.
void ScriptPlayer::Read(const std::filesystem::path& file, std::vector<std::filesystem::path> playedBy,
                        std::string& mistakes)
{
    const auto content = Files::Read(file);
    if (!content || std::ranges::count(playedBy, file)) {
        mistakes += "\n" + file.string() + (content ? " plays itself" : " can't be read");
        return;
    }
    playedBy.push_back(file);
    std::istringstream in(*content);
    Line line;
    for (int number = 1; std::getline(in, line.text); ++number) {
        line.place = file.string() + ":" + std::to_string(number) + ": ";
        line.words = Split(line.text);
        if (line.words.empty())
            continue;
        if (Fits({"play", "FILE"}, line.words)) {
            Read((file.parent_path() / line.words[1]).lexically_normal(), playedBy, mistakes);
            continue;
        }
        const auto form = std::ranges::find_if(Forms(), [&](const Form& f) { return Fits(f.words, line.words); });
        if (form == Forms().end()) {
            mistakes += "\n" + line.place + "not understood: " + line.text;
            continue;
        }
        line.command = &form->command;
        m_lines.push_back(line);
    }
}

bool ScriptPlayer::Step()
{
    while (m_current < m_lines.size()) {
        const Line& line = m_lines[m_current];
        try {
            if (const std::string error = LoggedError(); !error.empty())
                throw std::runtime_error(error);
            if (!(*line.command)(*this, line.words)) {
                // Counts the calls that answered false: a command sees 0 in its first frame and 1
                // in its second.
                ++m_frames;
                if (beforeEachFrame)
                    beforeEachFrame();
                return true;
            }
        } catch (const std::exception& error) {
            m_failure = line.place + line.text + "\n" + error.what();
            return false;
        }
        ++m_current;
        m_frames = 0;
        tapped.reset();
    }
    return false;
}

std::string ScriptPlayer::LoggedError() const
{
    const std::lock_guard lock(m_mutex);
    return m_loggedError;
}

std::string ScriptPlayer::Failure() const
{
    // m_failure goes first because it names the line. The log still counts after the last line,
    // when Step no longer looks at it.
    return m_failure.empty() ? LoggedError() : m_failure;
}

std::string ScriptPlayer::Summary() const
{
    std::string summary = "All " + std::to_string(m_lines.size()) + " lines came true.";
    for (const std::filesystem::path& folder : pictureFolders)
        summary += " Pictures: " + folder.string();
    return summary;
}

void ScriptPlayer::CheckPatience(const Words& words, const std::string& awaited) const
{
    // Counts 60 frames to a second: with 10 as third word, frame 600 still passes and 601 throws.
    // A third word must be a number, or stod throws.
    const double patience = words.size() > 2 ? std::stod(words[2]) : 30;
    if (m_frames / 60.0 > patience)
        throw std::runtime_error(awaited + "\nOn screen instead:" + DescribeScreen());
}
