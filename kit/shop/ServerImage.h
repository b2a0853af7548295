#pragma once

#include "boot/WebImage.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

// A picture from the publisher's host, or one that comes with the game, by its path: "Icons/Crown".
class ServerImage : public Component {
public:
    void SetImageURL(const std::string& url);

private:
    void Show(const WebImage::ServerImage& image) { m_image->SetPicture(image.picture); }

    Ref<RawImage> m_image;
    Ref<Image> m_drawnImage; // of the game

    BOOST_DESCRIBE_CLASS(ServerImage, (Component), (), (), (m_image, m_drawnImage))
};
