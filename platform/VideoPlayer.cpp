/*
 * Checks a film's file one frame after Prepare and raises OnPrepared or OnError; showing and
 * stopping are left to DrawnFilm, on the owner.
 */
#include "platform/VideoPlayer.h"

#include "engine/scene/SceneObject.h"
#include "engine/storage/Files.h"
#include "platform/DrawnFilm.h"
#include "platform/OutsideWorld.h"

void VideoPlayer::Prepare(std::filesystem::path film)
{
    m_film = std::move(film);
    StartRoutine(Open());
}

Routine VideoPlayer::Open()
{
    co_await NextFrame();
    const auto bytes = Files::Read(m_film);
    // MP4 files begin with a four-byte size and then the type "ftyp"; the length is tested first
    // so that compare stays within the text.
    const bool isFilm = bytes && bytes->size() > 8 && bytes->compare(4, 4, "ftyp") == 0; // as each begins
    if (OutsideWorld::Now().media.films == "fail")
        OnError.Raise("the device can't play it");
    else if (!isFilm)
        OnError.Raise(m_film.filename().string() + " is no film");
    else
        OnPrepared.Raise();
}

void VideoPlayer::Play()
{
    DrawnFilm::Show(m_film, *Owner());
}

void VideoPlayer::Stop()
{
    DrawnFilm::Stop(*Owner());
}
