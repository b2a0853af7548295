#pragma once

#include "engine/fields/Values.h"

#include <map>
#include <string>
#include <vector>

// A card about a child that was met in the hall: an excuse, a rumour, or what looks out of a pocket.
struct StudentInformation {
    enum class Severity { LET_GO, SEND_TO_PRINCIPLE };

    bool isActive = true;
    std::string textToDisplay; // what it says, for whoever edits the file
    std::string localisationKey;
    Severity severity = Severity::LET_GO;
    BOOST_DESCRIBE_NESTED_ENUM(Severity, LET_GO, SEND_TO_PRINCIPLE)
    BOOST_DESCRIBE_CLASS(StudentInformation, (), (isActive, textToDisplay, localisationKey, severity), (), ())
};

// Deals the cards of the files below resources/StudentInformation. None comes twice before all of its kind have come.
class StudentInformationManager {
public:
    using Severity = StudentInformation::Severity;

    StudentInformationManager();

    const StudentInformation& GetInformationOfType(Severity severity); // of the other one, if there is none of it

private:
    std::map<Severity, std::vector<StudentInformation>> m_studentInformation;
    std::map<Severity, std::vector<const StudentInformation*>> m_possibleStudentInformation; // not dealt yet
};
