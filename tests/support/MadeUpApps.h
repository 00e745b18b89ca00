/*
 * Plays a promotion service on a local web peer. App builds one entry and puts its picture on the
 * peer, Serve publishes a configuration made of such entries, and Queries tells which trackers
 * have been requested since. Each app name gets a number, which ties together its picture, its
 * store address and its tracker queries.
 */
#pragma once

#include "platform/draw/Texture.h"
#include "support/OpenedAddresses.h"
#include "support/Restored.h"
#include "support/WebPeer.h"

#include <cmath>
#include <map>
#include <set>

namespace vorpex
{

/// A promotion service with made-up apps, for tests.
struct MadeUpApps : ChangeableDevice {
    MadeUpApps() { settings->Set("services.assumeNetwork", true); }

    /// An entry that is valid for a tray and as a burst offer. Its picture is served, too.
    JsonObject App(const std::string& name, const JsonObject& changes = {})
    {
        // The number is the map's size before the insertion: the first name gets 0 and "/app0",
        // the second 1 and "/app1". For a known name, emplace changes nothing, so a repeated call
        // keeps the path.
        const std::string path =
            "/app" + std::to_string(appNumbers.emplace(name, appNumbers.size()).first->second);
        peer.Answer(path + ".png", WebPeer::Reply{.body = Icon(appNumbers[name])});
        JsonObject entry{{"titleText", name},
                         {"analyticsAppName", name},
                         {"imageUrl", peer.Url(path + ".png")},
                         {"androidBundleId", "example." + name},
                         {"bundleId", "example." + name},
                         {"androidStoreUrl", "market://details?id=" + path.substr(1)},
                         {"iOsStoreId", "7"},
                         {"kochavaAttribution", peer.Url("/attribution?" + path.substr(1))},
                         {"vqxImpressionTracker", peer.Url("/seen?" + path.substr(1))},
                         {"vqxClickTracker", peer.Url("/clicked?" + path.substr(1))},
                         {"vqxDismissTracker", peer.Url("/declined?" + path.substr(1))},
                         {"getXId", name},
                         {"descriptionText", "A quiet puzzle for every day."},
                         {"startDate", "2020-01-01"},
                         {"endDate", "2100-01-01"}};
        // Applied last, so a change replaces the default of the same key, and an unknown key is
        // added.
        for (const auto& [key, value] : changes)
            entry[key] = value;
        return entry;
    }

    /// For both trays and as offers.
    static std::string Configuration(const JsonArray& apps, const std::string& version = "v1")
    {
        const JsonObject list{{"promotions", apps}, {"resetIndexId", version}, {"badgeId", version}};
        return Json(JsonObject{
                        {"validationId", version}, {"getx", apps}, {"tray", list}, {"resultscreen", list}})
            .Write();
    }
    /// At "/config".
    void Serve(const JsonArray& apps, const std::string& version = "v1")
    {
        peer.Answer("/config", WebPeer::Reply{.body = Configuration(apps, version), .needsToken = true});
    }

    /// The queries of the requests for a path, sorted: "app0" for the first app's trackers.
    std::multiset<std::string> Queries(std::string_view path)
    {
        // A multiset keeps repeats: a tracker that is requested twice is in it twice.
        std::multiset<std::string> queries;
        for (const WebPeer::Request& request : peer.RequestsFor(path))
            queries.insert(request.query);
        return queries;
    }

    WebPeer peer;
    OpenedAddresses opened;

private:
    /// Rings in a colour of their own.
    static std::string Icon(int number)
    {
        constexpr int SIDE = 96;
        PixelImage image{SIDE, SIDE, {}};
        for (int y = 0; y < SIDE; ++y) {
            for (int x = 0; x < SIDE; ++x) {
                // The cosine of the distance from the middle makes the rings. The divisor runs
                // from 3 to 6, so the apps 0 and 4 have rings of the same width and differ only in
                // colour.
                const double light = 60 * std::cos(std::hypot(x - SIDE / 2, y - SIDE / 2) / (3 + number % 4));
                const auto channel = [&](int phase) {
                    // Stays within a byte: light / 3 adds at most 20 either way and the sine 70,
                    // which gives 70 to 250. Larger factors could overflow the cast.
                    return static_cast<std::uint8_t>(160 + light / 3 +
                                                     70 * std::sin(number * 1.3 + phase * 2.1));
                };
                image.pixels.push_back({channel(0), channel(1), channel(2), 255});
            }
        }
        return EncodePng(image);
    }

    // By name, in order of first use. Entries must stay, since a new number is taken from the
    // size.
    std::map<std::string, int> appNumbers;
};

} // namespace vorpex
