/*
 * Loads recorded drawings word by word, completes or drops them, and hands them out one at a time.
 * LoadDataForLevel empties the store and starts a routine for each word; the routine reads its
 * file in a later frame, passes the drawings through Add and counts itself, and LoadFinished
 * follows when the count is full. GetData then picks a word from the stage's pair and walks
 * through its drawings with an index kept in BucketProgress. Convert stands apart: it makes the
 * files that the loading reads.
 */
#include "kit/drawing/DrawingDataParse.h"

#include "engine/core/Random.h"
#include "engine/fields/Records.h"
#include "game/records/GameBuckets.h"
#include "kit/drawing/DrawingEvents.h"
#include "toolkit/extras/WrittenResources.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace {

constexpr const char* Folder = "BinData/";

// As if one hand had drawn it without haste.
void GiveTimes(std::vector<DrawingText::Stroke>& drawing)
{
    // That is 4 milliseconds a unit: a first stroke of two points 100 units apart gets the times 0
    // and 400, and the next stroke begins at 600.
    constexpr float UnitsAMillisecond = 0.25f, BetweenStrokes = 200;
    float time = 0;
    for (DrawingText::Stroke& stroke : drawing) {
        // Drops whatever follows x and y, so that the times become the third list. Both must be
        // there and equally long, which Add has checked.
        stroke.resize(2);
        std::vector<float> times;
        for (std::size_t i = 0; i < stroke[0].size(); ++i) {
            if (i > 0)
                time +=
                    glm::distance(glm::vec2(stroke[0][i], stroke[1][i]), glm::vec2(stroke[0][i - 1], stroke[1][i - 1]))
                    / UnitsAMillisecond;
            times.push_back(time);
        }
        stroke.push_back(std::move(times));
        time += BetweenStrokes;
    }
}

} // namespace

void DrawingDataParse::LoadDataForLevel(std::vector<WordPair> wordPairs)
{
    m_data.clear();
    m_wordPairsThisLevel = std::move(wordPairs);
    std::vector<std::string> words;
    for (const WordPair& pair : m_wordPairsThisLevel)
        words.insert(words.end(), {pair.word1, pair.word2});
    Load(words);
}

void DrawingDataParse::Load(const std::vector<std::string>& fileNames)
{
    m_loadCount = 0;
    // Set before a routine can compare its count with it. An empty list starts no routine, so no
    // LoadFinished comes of it.
    m_loadNeeded = static_cast<int>(fileNames.size());
    for (const std::string& name : fileNames)
        LoadFiles(name, false);
}

void DrawingDataParse::LoadFiles(const std::string& type, bool checkAlreadyInFiles)
{
    const auto isOfWord = [&](const DataSet& drawing) { return drawing.word == type; };
    const auto holdsIt = [&](const auto& list) { return std::ranges::any_of(list, isOfWord); };
    // Load asks for no check, so a word that stands in two pairs is read twice.
    if (!checkAlreadyInFiles || std::ranges::none_of(m_data, holdsIt))
        StartRoutine(LoadSync(type));
}

// One file a frame, and never within the call.
Routine DrawingDataParse::LoadSync(std::string name)
{
    co_await NextFrame();
    std::vector<DataSet> drawings;
    if (const auto text = WrittenResources::Read(Folder + name); text && ReadRecord(*text, drawings))
        Add(std::move(drawings));
    // A file that is missing or can't be read counts too, or LoadFinished would not come.
    if (++m_loadCount == m_loadNeeded)
        GameplayEvents::LoadFinished.Raise();
}

void DrawingDataParse::Add(std::vector<DataSet> drawings)
{
    std::erase_if(drawings, [](DataSet& drawing) {
        // Passing without times but not with them means that only the times are lacking, in at
        // least one stroke. Then all strokes get new ones, since the clock runs on from stroke to
        // stroke.
        if (!DrawingText::IsWhole(drawing.drawing, true) && DrawingText::IsWhole(drawing.drawing, false))
            GiveTimes(drawing.drawing);
        const bool isWhole = DrawingText::IsWhole(drawing.drawing, true);
        if (!isWhole)
            Debugger::Error("a drawing of \"" + drawing.word + "\" is damaged");
        return !isWhole;
    });
    // No empty list gets into the store: GetData takes the front of each without asking.
    if (!drawings.empty())
        m_data.push_back(std::move(drawings));
}

// Stages beyond the last pair begin again: with 3 pairs, index 4 gives pair 1. A negative index
// gives null.
const DrawingDataParse::WordPair* DrawingDataParse::GetWordPair(int index) const
{
    return m_wordPairsThisLevel.empty() || index < 0
        ? nullptr
        : &m_wordPairsThisLevel[static_cast<std::size_t>(index) % m_wordPairsThisLevel.size()];
}

// The result points into m_data, so it must not be used after the next LoadDataForLevel.
const DataSet* DrawingDataParse::GetData(int stage)
{
    if (m_data.empty()) {
        Debugger::Error("no drawing was loaded");
        return nullptr;
    }
    const WordPair* const pair = GetWordPair(stage);
    const std::string word = !pair ? "" : Random::Between(0, 100) > 50 ? pair->word2 : pair->word1;
    const auto found = std::ranges::find(m_data, word, [](const auto& list) { return list.front().word; });
    // Without a list for the word, the very first drawing serves, and the kept index stays as it
    // is.
    if (found == m_data.end())
        return &m_data.front().front();
    const int next = BucketProgress::CurrentWordIndex() + 1;
    // In a list of 3 the index goes 0, 1, 2, 0. It is shared by all words, so one left by a longer
    // list may be too large here and also leads to 0.
    const int index = next > 0 && next < static_cast<int>(found->size()) ? next : 0;
    BucketProgress::SetCurrentWordIndex(index);
    return &(*found)[static_cast<std::size_t>(index)];
}

void DrawingDataParse::Convert()
{
    constexpr std::ptrdiff_t Wanted = 40;
    std::error_code missing;
    // With the error code, a missing folder gives an empty loop instead of an exception.
    for (const auto& entry : std::filesystem::directory_iterator(Files::DataFolder() / "JsonData", missing)) {
        if (entry.path().extension() != ".json")
            continue;
        const std::string name = entry.path().stem();
        const auto text = Files::Read(entry.path());
        // A file that can't be opened ends the whole conversion, while one that can't be parsed is
        // only skipped.
        if (!text)
            return Debugger::Log("File: " + name + ".json wasnt found.");
        std::vector<DataSet> drawings;
        if (!ReadRecord(*text, drawings)) {
            Debugger::Error("Failed to read " + name + ".json");
            continue;
        }
        std::erase_if(drawings, [](const DataSet& drawing) { return !drawing.recognized; });
        // Of 60 recognised drawings the first 40 stay; 25 all stay and are written, but are
        // reported as too few.
        drawings.resize(std::min<std::size_t>(drawings.size(), Wanted));
        const std::string kept = name + ": " + std::to_string(drawings.size());
        Debugger::Log(kept);
        if (drawings.size() < Wanted)
            Debugger::Error(kept);
        if (!WrittenResources::Write(Folder + name, WriteRecord(drawings)))
            Debugger::Error("Failed to serialize. Reason: " + name + " can't be written");
    }
}
