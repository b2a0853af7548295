#include "minigames/hall/StudentInformation.h"

#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/fields/Records.h"

StudentInformationManager::StudentInformationManager()
{
    for (const std::string& path : Resources::All("StudentInformation")) {
        std::vector<StudentInformation> cards;
        ReadRecord(*Resources::Read(path), cards);
        for (const StudentInformation& card : cards)
            if (card.isActive)
                m_studentInformation[card.severity].push_back(card);
    }
}

const StudentInformation& StudentInformationManager::GetInformationOfType(Severity severity)
{
    static const StudentInformation s_blank;
    auto& left = m_possibleStudentInformation[severity];
    if (left.empty())
        for (const StudentInformation& card : m_studentInformation[severity])
            left.push_back(&card);
    if (left.empty()) {
        Log::Error("There is no card of one kind about the children in the hall.");
        return s_blank;
    }
    const auto drawn = left.begin() + Random::Index(static_cast<int>(left.size()));
    const StudentInformation& card = **drawn;
    left.erase(drawn);
    return card;
}
