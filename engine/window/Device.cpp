/*
 * Describes the machine from uname, system files and SDL. Look runs once, at the first Get, so
 * whether the run is simulated must be settled before that. What can't be found out mostly keeps
 * its default or stays empty.
 */
#include "engine/window/Device.h"

#include "engine/scene/Time.h"
#include "engine/storage/Files.h"

#include <SDL.h>

#include <cstdlib>
#include <memory>
#include <sys/utsname.h>

namespace {

// What stands behind a name in a system file of the form "name : value".
std::string ValueOf(const std::string& file, const std::string& name)
{
    // The name counts only at the start of a line. For the first line to be found too, the text
    // needs a line break in front, which Look adds.
    std::size_t from = file.find("\n" + name);
    if (from == file.npos)
        return {};
    from = file.find_first_not_of(" \t", file.find(':', from) + 1);
    return file.substr(from, file.find('\n', from) - from);
}

} // namespace

Device& Device::Get()
{
    static Device device = Time::IsSimulated() ? Device() : Look();
    return device;
}

Device Device::Look()
{
    Device device;
    utsname system{};
    uname(&system);
    device.name = system.nodename;
    device.system = std::string(system.sysname) + " OS " + system.release + " " + system.machine;

    std::string model = Files::Read("/sys/class/dmi/id/product_name").value_or("");
    // Cuts blanks and line breaks off the end. If there is nothing else, npos + 1 is 0 and
    // everything goes, so that the machine type stands in below.
    model.erase(model.find_last_not_of(" \n") + 1);
    device.model = model.empty() ? system.machine : model;

    const std::string processor = "\n" + Files::Read("/proc/cpuinfo").value_or("");
    device.processor = ValueOf(processor, "model name");
    // atoi stops at the decimal point, so 2400.125 becomes 2400; without such an entry it is 0.
    device.processorMegahertz = std::atoi(ValueOf(processor, "cpu MHz").c_str());
    device.processorCount = SDL_GetCPUCount();
    device.memoryMegabytes = SDL_GetSystemRAM();
    device.graphicsMegabytes = device.memoryMegabytes / 4;

    // The list belongs to the caller and goes back through SDL_free. It may be null, and its end
    // is an entry without a language; in both cases the defaults stay.
    const std::unique_ptr<SDL_Locale[], void (*)(void*)> locales(SDL_GetPreferredLocales(), &SDL_free);
    if (locales && locales[0].language) {
        device.language = locales[0].language;
        device.region = locales[0].country ? locales[0].country : "";
    }
    return device;
}
