/*
 * Collects what is known about this machine, lays the settings over it and tells whether there is
 * a network. FromSettings starts with the facts from ThisMachine, and a MemberReader then replaces
 * each field for which it finds a usable setting. The reader also notes each name it is asked for,
 * and when it is destroyed it warns of members that nobody asked for. Current keeps one shared
 * result, which IsNetworkReachable consults before it looks at the network interfaces.
 */
#include "platform/device/DeviceFacts.h"

#include "platform/base/Culture.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/device/Settings.h"
#include "platform/device/SystemLocale.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

namespace vorpex
{
namespace
{

std::string ProcessorType()
{
    const std::string facts = ReadFile("/proc/cpuinfo").value_or("");
    // On x86 the file repeats this line for each logical processor; the first is enough. Without
    // such a line the answer is "unknown".
    for (const std::string& line : Split(facts, '\n'))
        if (line.starts_with("model name"))
            return std::string(Trim(std::string_view(line).substr(line.find(':') + 1)));
    return "unknown";
}

int MemoryMegabytes()
{
    // Multiplied as double because the product can exceed a 32-bit long: 4194304 pages of 4096
    // bytes are 17179869184 bytes, or 16384 MB.
    const double bytes = double(sysconf(_SC_PHYS_PAGES)) * double(sysconf(_SC_PAGESIZE));
    return static_cast<int>(bytes / (1 << 20));
}

/// Made from the machine's own number, but not to be traced back to it.
std::string DeviceId()
{
    // Keeps 16 of the hash's 32 digits. Another prefix would give each machine a new id, and
    // machines without that file share one.
    return Md5Hex("vorpex" + ReadFile("/etc/machine-id").value_or("")).substr(0, 16);
}

// Fields that aren't filled here keep the defaults from the struct.
DeviceFacts ThisMachine()
{
    const SystemLocale locale = SystemLocale::Read();
    DeviceFacts facts;
    facts.deviceId = DeviceId();
    facts.processorType = ProcessorType();
    facts.memoryMegabytes = MemoryMegabytes();
    facts.country = locale.country;
    facts.language = locale.language;
    return facts;
}

/// Reads members of one settings object and remembers which ones there are.
class MemberReader
{
public:
    // Keeps only a reference to the settings, which must outlive the reader because its destructor
    // looks into them again.
    MemberReader(const Settings& argSettings, std::string argPath)
        : settings(argSettings), path(std::move(argPath))
    {
    }
    // The check has to wait until all reads are done, so it sits in the destructor. A new member
    // needs a read or a Skip before that, or its setting is reported as unknown.
    ~MemberReader()
    {
        const JsonObject* members = settings[path].AsObject();
        if (!members)
            return;
        for (const auto& [name, value] : *members)
            if (!Contains(known, name))
                LogWarning("There is no setting \"" + path + "." + name + "\".");
    }

    void operator()(const char* name, std::string& field)
    {
        Read(name, field, &Settings::Text, std::string_view(), "?");
    }
    void operator()(const char* name, int& field) { Read(name, field, &Settings::Int, 0, 1); }
    void operator()(const char* name, float& field) { Read(name, field, &Settings::Float, 0.0f, 1); }
    void operator()(const char* name, bool& field) { Read(name, field, &Settings::Bool, false, true); }
    // A list in the settings replaces the whole default instead of adding to it. Without one the
    // field stays as it was.
    void operator()(const char* name, std::vector<std::string>& field)
    {
        const JsonArray* items = settings[Key(name)].AsArray();
        if (!items)
            return;
        field.clear();
        for (const Json& item : *items)
            field.push_back(item.TextOr(""));
    }
    // For a member that is handled elsewhere: "screen" has a reader of its own and would otherwise
    // be reported.
    void Skip(const char* name) { known.push_back(name); }

private:
    /// `one` and `other` are two different values: a setting that can't be read answers each with itself.
    template <class T, class Fallback>
    void Read(const char* name, T& field, T (Settings::*read)(std::string_view, Fallback) const, Fallback one,
              std::type_identity_t<Fallback> other)
    {
        const std::string key = Key(name);
        // Reads twice with different fallbacks. A usable 0 gives 0 both times, but an unreadable
        // number gives 0 and then 1, and that difference shows it. A single read couldn't tell a
        // real 0 from the fallback.
        if (!settings[key].IsNull() && (settings.*read)(key, one) != (settings.*read)(key, other))
            LogWarning("The setting \"" + key + "\" can't be " + settings[key].Write() + ".");
        // The field is its own fallback, so a missing or unreadable setting leaves the machine's
        // value or the default in place.
        field = (settings.*read)(key, field);
    }
    // Also marks the name as known, so each lookup of a member should get its path from here.
    std::string Key(const char* name)
    {
        known.push_back(name);
        return path + "." + name;
    }

    const Settings& settings;
    std::string path;
    std::vector<std::string> known;
};

} // namespace

DeviceFacts DeviceFacts::FromSettings(const Settings& settings)
{
    DeviceFacts facts = ThisMachine();
    MemberReader read(settings, "device");
    read("platform", facts.platform);
    read("appVersion", facts.appVersion);
    read("versionCode", facts.versionCode);
    read("packageId", facts.packageId);
    read("brand", facts.brand);
    read("manufacturer", facts.manufacturer);
    read("device", facts.device);
    read("model", facts.model);
    read("deviceId", facts.deviceId);
    read("advertisingId", facts.advertisingId);
    read("isAdTrackingLimited", facts.isAdTrackingLimited);
    read("systemVersion", facts.systemVersion);
    read("sdkLevel", facts.sdkLevel);
    read("processorType", facts.processorType);
    read("memoryMegabytes", facts.memoryMegabytes);
    read("graphicsApi", facts.graphicsApi);
    read("country", facts.country);
    read("language", facts.language);
    read("userAgent", facts.userAgent);
    read("launchUrl", facts.launchUrl);
    read("launchData", facts.launchData);
    read("installedPackages", facts.installedPackages);
    read("grantedPermissions", facts.grantedPermissions);
    read("isOnline", facts.isOnline);
    read("dontKeepActivities", facts.dontKeepActivities);
    read("isLowMemoryDevice", facts.isLowMemoryDevice);
    read("isChromeOs", facts.isChromeOs);
    read("hasSoftNavigationBar", facts.hasSoftNavigationBar);
    read.Skip("screen");
    // Done after the reads, so that a language from the settings is converted just like the
    // system's. An unknown one is reported but kept.
    facts.language = LanguageOfLocale(facts.language);
    if (!Culture::Exists(facts.language))
        LogWarning("No language has the code \"" + facts.language + "\"; German has \"de\".");

    MemberReader readScreen(settings, "device.screen");
    readScreen("width", facts.screen.width);
    readScreen("height", facts.screen.height);
    readScreen("dotsPerInch", facts.screen.dotsPerInch);
    readScreen("insetLeft", facts.screen.insetLeft);
    readScreen("insetTop", facts.screen.insetTop);
    readScreen("insetRight", facts.screen.insetRight);
    readScreen("insetBottom", facts.screen.insetBottom);
    readScreen("isTablet", facts.screen.isTablet);
    // Width and height are judged and replaced as a pair, even if only one was set. Insets and
    // density stay as they were read.
    if (Screen::Facts& screen = facts.screen; !Screen::IsPossibleSize(screen.width, screen.height)) {
        LogError("No screen can have the width and height set below device.screen: " +
                 std::to_string(screen.width) + " x " + std::to_string(screen.height) + " pixels.");
        screen.width = Screen::Facts().width;
        screen.height = Screen::Facts().height;
    }
    return facts;
}

DeviceFacts& DeviceFacts::Current()
{
    // Built at the first call and not again, so settings that change later have no effect on it.
    static DeviceFacts facts = FromSettings(Settings::Shared());
    return facts;
}

// `isOnline` set to false outranks everything. After that, "services.assumeNetwork" gives the
// answer without a look at the interfaces.
bool IsNetworkReachable()
{
    if (!DeviceFacts::Current().isOnline)
        return false;
    if (Settings::Shared().Bool("services.assumeNetwork"))
        return true;
    ifaddrs* addresses = nullptr;
    if (getifaddrs(&addresses) != 0)
        return false;
    bool isReachable = false;
    for (const ifaddrs* address = addresses; address; address = address->ifa_next) {
        // The loopback interface runs even on a machine without a network, so it doesn't count.
        const bool isUp = (address->ifa_flags & IFF_RUNNING) && !(address->ifa_flags & IFF_LOOPBACK);
        // An interface without an address has a null pointer here.
        const int family = address->ifa_addr ? address->ifa_addr->sa_family : AF_UNSPEC;
        // One running interface with an IPv4 or IPv6 address is enough. Nothing is sent, so this
        // doesn't prove that a server can be reached.
        isReachable = isReachable || (isUp && (family == AF_INET || family == AF_INET6));
    }
    freeifaddrs(addresses);
    return isReachable;
}

} // namespace vorpex
