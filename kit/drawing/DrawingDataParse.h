#pragma once

#include "boot/MonoSingleton.h"
#include "kit/drawing/DrawingText.h"

#include <string>
#include <vector>

// Somebody's drawing of a word, as it was recorded.
struct DataSet {
    std::string word;
    std::string countrycode;
    std::string timestamp;
    bool recognized = false;
    std::string key_id;
    std::vector<DrawingText::Stroke> drawing;
    BOOST_DESCRIBE_CLASS(DataSet, (), (word, countrycode, timestamp, recognized, key_id, drawing), (), ())
};

// Recorded drawings, which an AutoDrawingPlayer draws again. There is a file for each word,
// resources/BinData/house.bytes: a list of records as above. GameplayEvents::LoadFinished tells when all that were
// asked for are there.
class DrawingDataParse : public MonoSingleton<DrawingDataParse> {
public:
    struct WordPair {
        std::string word1, word2;
        BOOST_DESCRIBE_CLASS(WordPair, (), (word1, word2), (), ())
    };

    void LoadDataForLevel(std::vector<WordPair> wordPairs);
    void Load(const std::vector<std::string>& fileNames);
    void LoadFiles(const std::string& type, bool checkAlreadyInFiles);
    // One that is damaged is left out; one without times gets those of an even hand.
    void Add(std::vector<DataSet> drawings);

    const DataSet* GetData(int stage); // another one each time; null if there is none
    const WordPair* GetWordPair(int index) const;

    // For whoever has recordings: makes files of those in "JsonData" in the data folder.
    static void Convert();

private:
    Routine LoadSync(std::string name);

    std::vector<WordPair> m_wordPairsThisLevel;
    int m_loadCount = 0, m_loadNeeded = 0;
    std::vector<std::vector<DataSet>> m_data;

    BOOST_DESCRIBE_CLASS(DrawingDataParse, (MonoSingleton), (), (), ())
};
