#include "engine/script/ScriptPlayer.h"

#include "engine/core/ParseNumber.h"
#include "engine/script/ScriptCommands.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace {

struct Form {
    ScriptPlayer::Words words;
    ScriptPlayer::Command command;
};

std::vector<Form>& Forms()
{
    static std::vector<Form> forms;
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

void ScriptPlayer::AddCommand(std::string form, Command command)
{
    Forms().push_back({Split(form), std::move(command)});
}

ScriptPlayer::ScriptPlayer(const std::filesystem::path& file)
{
    static const bool addedOnce = (AddScriptCommands(), true);
    static_cast<void>(addedOnce);

    const auto content = Files::Read(file);
    if (!content)
        throw std::runtime_error("the script " + file.string() + " can't be read");
    std::istringstream in(*content);
    std::string wrong;
    Line line;
    while (std::getline(in, line.text)) {
        ++line.number;
        line.words = Split(line.text);
        if (line.words.empty())
            continue;
        const auto form = std::ranges::find_if(Forms(), [&](const Form& f) { return Fits(f.words, line.words); });
        if (form == Forms().end()) {
            wrong += "\n" + file.string() + ":" + std::to_string(line.number) + ": not understood: " + line.text;
            continue;
        }
        line.command = &form->command;
        m_lines.push_back(line);
    }
    if (!wrong.empty())
        throw std::runtime_error("the script has mistakes:" + wrong);
}

bool ScriptPlayer::Step()
{
    while (m_current < m_lines.size()) {
        const Line& line = m_lines[m_current];
        try {
            if (!(*line.command)(*this, line.words)) {
                ++m_frames;
                return true;
            }
        } catch (const std::exception& error) {
            m_failure = "line " + std::to_string(line.number) + ": " + line.text + "\n" + error.what();
            return false;
        }
        ++m_current;
        m_frames = 0;
        tapped.reset();
    }
    return false;
}

void ScriptPlayer::CheckPatience(const Words& words, const std::string& awaited) const
{
    const double patience = words.size() > 2 ? std::stod(words[2]) : 30;
    if (m_frames / 60.0 > patience)
        throw std::runtime_error(awaited + "\nOn screen instead:" + DescribeScreen());
}
