#pragma once

#include "boot/MonoSingleton.h"

// Which graphics interface the device has, for what not every one can do.
class GraphicsInfo : public MonoSingleton<GraphicsInfo> {
public:
    enum Type { OPENGL, METAL, UNKOWN };

    Type DeviceType = UNKOWN;
    float Version = 0;

    static float FindVersion(); // 0 if the device doesn't tell

protected:
    void Init() override;

    BOOST_DESCRIBE_CLASS(GraphicsInfo, (MonoSingleton<GraphicsInfo>), (), (), ())
};
