/*
 * Draws a picture of the game when there is an Image for it, else downloads it; an empty path is
 * never requested.
 */
#include "kit/shop/ServerImage.h"

#include "boot/QXConfig.h"
#include "engine/content/Resources.h"

void ServerImage::SetImageURL(const std::string& url)
{
    if (m_drawnImage && Resources::Has(url))
        m_drawnImage->SetPicture(url);
    else if (!url.empty())
        WebImage::Request("https://" + QXConfig::Core()->m_cloudfrontUrl + "/" + url,
                          {.success = {this, &ServerImage::Show}});
}
