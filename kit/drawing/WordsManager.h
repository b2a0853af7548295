#pragma once

#include "boot/MonoSingleton.h"

#include <string>
#include <vector>

// A word as a recogniser knows it, and as the player reads it.
struct WordAccessor {
    std::string m_wordID, m_wordDisplay;
    BOOST_DESCRIBE_CLASS(WordAccessor, (), (m_wordID, m_wordDisplay), (), ())
};

// A pack of words as a server offers it. Kept for content that has one.
struct WordPackAccessor {
    std::string serverName, localeKey, displayTexture;
    BOOST_DESCRIBE_CLASS(WordPackAccessor, (), (serverName, localeKey, displayTexture), (), ())
};

// The words that can be drawn. Each game brings its own.
class WordsManager : public MonoSingleton<WordsManager> {
public:
    const WordAccessor* GetWordAccessor(const std::string& wordID) const; // null if there is none
    std::string DisplayOf(const std::string& wordID) const; // as the player reads it
    std::string GetRandomDrawing(int level) const; // an easy one, whatever the level; empty if there is none
    static int GetWordDifficultyForLevel(int level);

private:
    std::vector<WordAccessor> m_wordAccessors; // more, only to be looked up
    std::vector<std::string> m_blockedWords; // ids of those that nobody is to draw
    std::vector<WordAccessor> m_easyWords, m_mediumWords, m_hardWords;

    BOOST_DESCRIBE_CLASS(WordsManager, (MonoSingleton), (), (),
                         (m_wordAccessors, m_blockedWords, m_easyWords, m_mediumWords, m_hardWords))
};

// The word that is to be drawn now.
class InkoraWordsManager : public MonoSingleton<InkoraWordsManager> {
public:
    void RefreshWords() { m_currentDrawWord = WordsManager::Instance()->GetRandomDrawing(-1); }
    const std::string& GetCurrentDrawWord();

private:
    std::string m_currentDrawWord;

    BOOST_DESCRIBE_CLASS(InkoraWordsManager, (MonoSingleton), (RefreshWords), (), ())
};
