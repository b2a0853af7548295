/*
 * Samples the pose of a moving object at a fixed rate, writes the samples to a numbered file for
 * each run, and loads the runs of a level back into a list. StartRecording has to come first;
 * Record then adds frames that fall due, and FinishRecording saves them. Events and metadata wait
 * in pending members until the next frame takes them along. Loaded runs are kept apart from the
 * one being recorded.
 */
#include "toolkit/extras/movement/GhostManager.h"

#include "engine/core/Random.h"
#include "engine/fields/Records.h"
#include "engine/scene/Time.h"
#include "toolkit/extras/WrittenResources.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr const char* Folder = "GhostData/";

// Playback relies on this: there is a first frame, the rate is positive, positions are finite and
// no rotation has zero length. A NaN fails each of these comparisons.
bool MakesSense(const GhostManager::GhostData& run)
{
    return run.m_frameRate > 0 && !run.m_frames.empty()
        && std::ranges::all_of(run.m_frames, [](const GhostManager::Frame& frame) {
               return std::isfinite(glm::length(frame.Position())) && glm::length(frame.Rotation()) > 0;
           });
}

} // namespace

double GhostManager::Elapsed() const
{
    return Time::SinceStart() - m_recordingStartTime;
}

void GhostManager::StartRecording(const glm::vec3& pos, const glm::quat& rot)
{
    // Written as a negation so that NaN is refused as well; Record divides by this rate.
    if (!(m_frameRate > 0))
        return Debugger::Error("GhostManager: no run can be recorded with " + std::to_string(m_frameRate)
                               + " frames a second");
    m_ghostDataList.clear();
    m_pendingMetadata.clear();
    m_pendingEvents = 0;
    // Frame 0 belongs to time zero, so frame n is due at n / m_frameRate. What was pending has to
    // be cleared before this, or it would end up in the new run.
    AddFrame(pos, rot);
    m_record = true;
    m_recordingStartTime = Time::SinceStart();
    m_lastPose = {pos, rot};
}

void GhostManager::Record(const glm::vec3& pos, const glm::quat& targetRotation)
{
    // The pose is replaced even if no frame is due or the recording is paused, so that the next
    // call blends from the one directly before it.
    const Pose last = std::exchange(m_lastPose, {pos, targetRotation, Elapsed()});
    // With 3 frames stored at 30 a second, the next is due at 0.1 seconds. If the last pose came
    // at 0.09 and this one at 0.11, the share is 0.5, halfway between them.
    const double due = static_cast<double>(m_ghostDataList.size()) / m_frameRate;
    if (!m_record || m_paused || due >= m_lastPose.time)
        return;
    // Where it was at that moment, which most often lies between two frames.
    const auto share = static_cast<float>(std::clamp((due - last.time) / (m_lastPose.time - last.time), 0.0, 1.0));
    AddFrame(glm::mix(last.position, pos, share), glm::slerp(last.rotation, targetRotation, share));
}

void GhostManager::AddFrame(const glm::vec3& position, const glm::quat& rotation)
{
    // The exchanges empty what was pending, so each event and each piece of metadata lands in one
    // frame only.
    m_ghostDataList.push_back({{position.x, position.y, position.z},
                               {rotation.x, rotation.y, rotation.z, rotation.w},
                               std::exchange(m_pendingEvents, 0),
                               std::exchange(m_pendingMetadata, {})});
}

void GhostManager::RecordEvent(int recordedEvent)
{
    // Event 3 sets the bit of value 8. The mask keeps the shift within 32 bits, so 32 would count
    // as 0; the same event twice before a frame is stored once.
    if (m_record)
        m_pendingEvents |= static_cast<int>(1u << (recordedEvent & 31));
}

void GhostManager::Add(Metadata metadata)
{
    if (m_record)
        m_pendingMetadata.push_back(metadata);
}

void GhostManager::FinishRecording(std::string_view id)
{
    if (!m_record)
        return;
    // Has to be set before saving, which writes it into the file as the run's length.
    m_finishingTime = static_cast<float>(Elapsed());
    SaveGhostData(id);
    m_record = false;
}

void GhostManager::SaveGhostData(std::string_view id) const
{
    // Takes the first free number, so that an earlier run isn't overwritten.
    int number = 0;
    while (GhostFileExists(id, number))
        ++number;
    const std::string name = GhostFileName(id, number);
    Debugger::Log(WrittenResources::File(Folder + name).string());
    const GhostData run{name, m_finishingTime, m_frameRate, m_ghostDataList};
    if (!WrittenResources::Write(Folder + name, WriteRecord(run)))
        Debugger::Error(Folder + name + "\n Cannot write to file.");
}

// Level "a/b" with number 2 becomes "Track_la_b_g2". Saving, looking up and loading by level all
// build their names here, so a change would hide the runs already on disk.
std::string GhostManager::GhostFileName(std::string_view id, int ghostNum)
{
    std::string name(id);
    std::ranges::replace(name, '/', '_'); // or it would lead into another folder
    name = "Track_l" + name + "_g" + std::to_string(ghostNum);
    Debugger::Log(name);
    return name;
}

bool GhostManager::GhostFileExists(std::string_view id, int ghostNum)
{
    return WrittenResources::Has(Folder + GhostFileName(id, ghostNum));
}

int GhostManager::BuildFileNamesForLevel(std::string_view levelID, CompareType compareType)
{
    m_loadedGhostFiles.clear();
    // Counts up from 0 and stops at the first number without a file, so runs after a gap aren't
    // found. A damaged file is skipped without ending the search.
    for (int number = 0; GhostFileExists(levelID, number); ++number)
        if (auto run = LoadGhostData(GhostFileName(levelID, number)))
            m_loadedGhostFiles.push_back(std::move(*run));
    // Being stable, the sort leaves runs of equal length in the order of their numbers.
    if (compareType == CompareType::TIME)
        std::ranges::stable_sort(m_loadedGhostFiles, {}, &GhostData::m_recordingTime);
    else if (compareType == CompareType::FRAMES)
        std::ranges::stable_sort(m_loadedGhostFiles, std::ranges::greater(),
                                 [](const GhostData& run) { return run.m_frames.size(); });
    else if (compareType == CompareType::RANDOM)
        Random::Shuffle(m_loadedGhostFiles);
    return GetNumLoadedRecordings();
}

std::optional<GhostManager::GhostData> GhostManager::LoadGhostData(const std::string& fileName)
{
    GhostData run;
    const std::optional<std::string> text = WrittenResources::Read(Folder + fileName);
    if (text && ReadRecord(*text, run) && MakesSense(run))
        return run;
    Debugger::Error(Folder + fileName + "\n Cannot open file.");
    return {};
}

const GhostManager::GhostData* GhostManager::GetGhostData(int index) const
{
    // The pointer leads into the list and is valid only until the list changes, by loading a level
    // or removing a run.
    if (index >= 0 && index < GetNumLoadedRecordings())
        return &m_loadedGhostFiles[static_cast<std::size_t>(index)];
    Debugger::Error("GhostManager: Index " + std::to_string(index) + " out of range, only "
                    + std::to_string(GetNumLoadedRecordings()) + " files exist");
    return nullptr;
}

std::optional<GhostManager::GhostData> GhostManager::GetAndRemoveGhostData(int index)
{
    const GhostData* const found = GetGhostData(index);
    if (!found)
        return {};
    // Copied before the erase, which invalidates what found points to. Later runs move up by one,
    // so repeated calls with 0 hand them out in order.
    GhostData taken = *found;
    m_loadedGhostFiles.erase(m_loadedGhostFiles.begin() + index);
    return taken;
}
