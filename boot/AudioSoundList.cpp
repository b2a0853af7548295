/*
 * Reads a sound list from its resource on first use and keeps it by path, so references handed out
 * stay valid if the configured path changes.
 */
#include "boot/AudioSoundList.h"

#include "boot/QXConfig.h"
#include "engine/content/Resources.h"
#include "engine/fields/Records.h"

const AudioSoundList& Sounds()
{
    static std::map<std::string, AudioSoundList> s_lists; // by path
    const std::string& path = QXConfig::Audio().m_audioSoundList;
    const auto [list, isNew] = s_lists.try_emplace(path);
    if (isNew && !path.empty())
        ReadRecord(Resources::Read(path).value_or("{}"), list->second);
    return list->second;
}
