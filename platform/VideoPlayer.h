#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <filesystem>
#include <string>

// Plays a film from a file on its own part of the interface. It prepares first, and then tells how that went, in a
// later frame. See DrawnFilm for what there is to see on a desktop.
class VideoPlayer : public Component {
public:
    Event<> OnPrepared;
    Event<const std::string&> OnError;

    void Prepare(std::filesystem::path film);
    void Play(); // once it is prepared; at its end it begins anew
    void Stop();

private:
    Routine Open();

    std::filesystem::path m_film;

    BOOST_DESCRIBE_CLASS(VideoPlayer, (Component), (OnPrepared, OnError), (), ())
};
