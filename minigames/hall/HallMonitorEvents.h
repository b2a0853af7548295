/*
 * Carries signals both ways between the controller of the hall and its panels, so that neither
 * holds the other: what to show goes out, and presses come back.
 */
#pragma once

#include "engine/core/Event.h"

#include <vector>

class Student;
struct StudentInformation;

// Monitoring the hall
namespace GameplayEvents {

// The pointers lead to cards that StudentInformationManager keeps, not to copies.
inline Event<const std::vector<const StudentInformation*>&> ShowStudentInfo;
inline Event<> ShowBullyPanel;
inline Event<> ShowBullyTag;
inline Event<> LetGoPressed;
inline Event<> SendToPrinciplePressed;
inline Event<> SprayPressed;
inline Event<> StunPressed;
inline Event<> SprayRVUsedHallMonitor;
inline Event<bool> ShowHallMonitorSprayPanel;
inline Event<float> UpdateHallMonitorProgressbar;
inline Event<> HideHallMonitorSprayFTUE;
inline Event<> HideHallMonitorSprayPanel;
inline Event<> ShowStunGunUI;
inline Event<> ShowStunFTUE;
inline Event<> HideStunFTUE;
inline Event<Student*> StudentTasered;

} // namespace GameplayEvents
