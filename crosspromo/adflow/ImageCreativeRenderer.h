#pragma once

#include "crosspromo/adflow/CreativeRendererBase.h"

// A picture. All of it leads to the store.
class ImageCreativeRenderer : public CreativeRendererBase {
public:
    bool StartRendering() override;
    void StopRendering() override { }

private:
    void OnLoaded(const std::string& problem);
};
