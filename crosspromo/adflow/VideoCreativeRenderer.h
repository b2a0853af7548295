#pragma once

#include "crosspromo/adflow/CreativeRendererBase.h"

class VideoPlayer;

// A film. All of it leads to the store.
class VideoCreativeRenderer : public CreativeRendererBase {
public:
    bool StartRendering() override;
    void StopRendering() override;

private:
    void OnPrepared();

    Ref<VideoPlayer> m_videoPlayer;
};
