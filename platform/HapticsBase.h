#pragma once

// What lets the device tremble.
class HapticsBase {
public:
    virtual ~HapticsBase() = default;

    virtual bool IsSupported() = 0;
    virtual void Trigger(int type) = 0; // a HapticType
};

class DesktopHaptics : public HapticsBase {
public:
    bool IsSupported() override { return false; }
    void Trigger(int) override { }
};
