#include "crosspromo/adflow/VideoCreativeRenderer.h"

#include "crosspromo/XPromoLog.h"
#include "engine/ui/Button.h"
#include "platform/VideoPlayer.h"

bool VideoCreativeRenderer::StartRendering()
{
    SceneObject* const display = LoadCrossPromoPrefab("VideoDisplay", *Owner());
    if (!display)
        return false;
    display->Get<Button>()->OnClicked += [this] { OnCreativeClicked.Raise(); };
    m_videoPlayer = display->Get<VideoPlayer>();
    m_videoPlayer->OnPrepared += {this, &VideoCreativeRenderer::OnPrepared};
    m_videoPlayer->OnError += [this](const std::string& problem) {
        OnCreativeFailed.Raise("[VideoCreativeRenderer] Video error: " + problem);
    };
    LogXPromo("[VideoCreativeRenderer] Preparing video: " + GetFile().string());
    m_videoPlayer->Prepare(GetFile());
    return true;
}

void VideoCreativeRenderer::OnPrepared()
{
    LogXPromo("[VideoCreativeRenderer] Video prepared successfully");
    m_videoPlayer->Play();
    OnCreativeShown.Raise();
}

void VideoCreativeRenderer::StopRendering()
{
    if (m_videoPlayer)
        m_videoPlayer->Stop();
}
