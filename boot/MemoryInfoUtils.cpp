/*
 * Turns the disk figures of Files and the kernel's memory report into whole megabytes, each figure
 * rounded down by itself.
 */
#include "boot/MemoryInfoUtils.h"

#include "engine/storage/Files.h"

#include <sstream>
#include <string>

namespace {

int Megabytes(std::uintmax_t bytes)
{
    return static_cast<int>(bytes >> 20);
}

} // namespace

int MemoryInfoUtils::GetAvailableDiskSpace()
{
    return Megabytes(Files::DiskSpace().available);
}
int MemoryInfoUtils::GetTotalDiskSpace()
{
    return Megabytes(Files::DiskSpace().capacity);
}
int MemoryInfoUtils::GetOccupiedDiskSpace()
{
    return GetTotalDiskSpace() - Megabytes(Files::DiskSpace().free);
}

int MemoryInfoUtils::GetAvailableRAMSpace()
{
    // Lines such as "MemFree:  123456 kB".
    std::istringstream report(Files::Read("/proc/meminfo").value_or(""));
    int available = 0;
    // Reading the rest of the line after each name puts the next name first; a missing number ends
    // the loop with what was added so far.
    for (std::string name, line; report >> name; std::getline(report, line)) {
        int kilobytes = 0;
        if ((name == "MemFree:" || name == "Cached:") && report >> kilobytes)
            available += kilobytes / 1024;
    }
    return available;
}
