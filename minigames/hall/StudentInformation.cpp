/*
 * Reads the cards once, sorted by kind, and then deals them at random. Each kind has a pile of
 * pointers that shrinks with each draw and is filled again when empty.
 */
#include "minigames/hall/StudentInformation.h"

#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/fields/Records.h"
#include "settings/PlayableSettings.h"

StudentInformationManager::StudentInformationManager()
{
    for (const std::string& path : Resources::All("StudentInformation")) {
        std::vector<StudentInformation> cards;
        ReadRecord(*Resources::Read(path), cards);
        // Inactive cards are dropped here, so the dealing need not ask.
        for (const StudentInformation& card : cards)
            if (card.isActive)
                m_studentInformation[card.severity].push_back(card);
    }
}

const StudentInformation& StudentInformationManager::GetInformationOfType(Severity severity)
{
    // Static, so the returned reference stays valid even when there are no cards at all.
    static const StudentInformation s_blank;
    if (m_studentInformation[severity].empty()) {
        WarnOnce("There is no card of one kind about the children in the hall.");
        severity = severity == Severity::LET_GO ? Severity::SEND_TO_PRINCIPLE : Severity::LET_GO;
    }
    auto& left = m_possibleStudentInformation[severity];
    if (left.empty())
        for (const StudentInformation& card : m_studentInformation[severity])
            left.push_back(&card);
    if (left.empty())
        return s_blank;
    const auto drawn = left.begin() + Random::Index(static_cast<int>(left.size()));
    // Taken before the erase, which removes only the pointer; the card itself stays in
    // m_studentInformation.
    const StudentInformation& card = **drawn;
    left.erase(drawn);
    return card;
}
