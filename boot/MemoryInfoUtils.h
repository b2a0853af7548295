#pragma once

// What the device still has room for, in megabytes.
struct MemoryInfoUtils {
    static int GetAvailableDiskSpace();
    static int GetTotalDiskSpace();
    static int GetOccupiedDiskSpace();
    static int GetAvailableRAMSpace(); // 0 if the system doesn't tell
};
