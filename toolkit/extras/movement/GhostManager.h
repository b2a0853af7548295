#pragma once

#include "boot/MonoSingleton.h"

#include <glm/gtc/quaternion.hpp>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Records how the player's object goes through a level, so that it can be raced as a ghost later. Runs lie in the
// player's data folder, one file each; some may come with the game, in resources/GhostData.
//
//     GhostManager::Instance()->StartRecording(position, rotation);
//     GhostManager::Instance()->Record(position, rotation); // every frame
//     GhostManager::Instance()->FinishRecording("3"); // of level 3
class GhostManager : public MonoSingleton<GhostManager> {
public:
    // The files name these members.
    struct Vector3 {
        float x = 0, y = 0, z = 0;
        BOOST_DESCRIBE_CLASS(Vector3, (), (x, y, z), (), ())
    };
    struct Quaternion {
        float x = 0, y = 0, z = 0, w = 1;
        BOOST_DESCRIBE_CLASS(Quaternion, (), (x, y, z, w), (), ())
    };
    struct Metadata {
        int key = 0;
        Vector3 vector3Value;
        int integerValue = 0;
        float floatValue = 0;
        BOOST_DESCRIBE_CLASS(Metadata, (), (key, vector3Value, integerValue, floatValue), (), ())
    };
    struct Frame {
        Vector3 position;
        Quaternion rotation;
        int events = 0; // a bit for each
        std::vector<Metadata> metadata;
        BOOST_DESCRIBE_CLASS(Frame, (), (position, rotation, events, metadata), (), ())

        glm::vec3 Position() const { return {position.x, position.y, position.z}; }
        glm::quat Rotation() const { return {rotation.w, rotation.x, rotation.y, rotation.z}; }
    };
    struct GhostData {
        std::string m_fileName;
        float m_recordingTime = 0; // seconds
        float m_frameRate = 0;
        std::vector<Frame> m_frames;
        BOOST_DESCRIBE_CLASS(GhostData, (), (m_fileName, m_recordingTime, m_frameRate, m_frames), (), ())
    };
    enum class CompareType { TIME, FRAMES, RANDOM }; // the fastest first, or the longest

    static bool RubberBandingOnPlay() { return Instance()->m_useRubberBandingOnPlay; }

    void StartRecording(const glm::vec3& pos, const glm::quat& rot);
    void Record(const glm::vec3& pos, const glm::quat& targetRotation);
    void RecordEvent(int recordedEvent); // 0 to 31, with the next frame
    void AddMetadata(int key, const glm::vec3& value) { Add({key, {value.x, value.y, value.z}}); }
    void AddMetadata(int key, float value) { Add({.key = key, .floatValue = value}); }
    void AddMetadata(int key, int value) { Add({.key = key, .integerValue = value}); }
    void PauseRecording() { m_paused = true; }
    void ResumeRecording() { m_paused = false; }
    void FinishRecording(std::string_view id);
    void SaveGhostData(std::string_view id) const;

    // Loads all runs of a level and tells how many there are. One that is damaged is left out.
    int BuildFileNamesForLevel(std::string_view levelID, CompareType compareType = CompareType::RANDOM);
    int GetNumLoadedRecordings() const { return static_cast<int>(m_loadedGhostFiles.size()); }
    const GhostData* GetGhostData(int index) const; // null if there is none
    std::optional<GhostData> GetAndRemoveGhostData(int index = 0);
    static std::optional<GhostData> LoadGhostData(const std::string& fileName);

    static std::string GhostFileName(std::string_view id, int ghostNum);
    static bool GhostFileExists(std::string_view id, int ghostNum);

protected:
    void Init() override { m_record = false; }

private:
    struct Pose {
        glm::vec3 position{0};
        glm::quat rotation{1, 0, 0, 0};
        double time = 0; // seconds since the recording began
    };

    void Add(Metadata metadata);
    void AddFrame(const glm::vec3& position, const glm::quat& rotation);
    double Elapsed() const;

    float m_frameRate = 30; // frames a second
    bool m_useRubberBandingOnPlay = false; // ghosts may hurry or wait

    bool m_record = false, m_paused = false;
    int m_pendingEvents = 0;
    std::vector<Metadata> m_pendingMetadata;
    std::vector<Frame> m_ghostDataList;
    double m_recordingStartTime = 0;
    Pose m_lastPose; // that was offered
    float m_finishingTime = -1;
    std::vector<GhostData> m_loadedGhostFiles;

    BOOST_DESCRIBE_CLASS(GhostManager, (MonoSingleton), (), (), (m_frameRate, m_useRubberBandingOnPlay))
};
