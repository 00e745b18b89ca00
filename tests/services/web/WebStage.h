#pragma once

#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "services/web/KESNetworkingManager.h"
#include "support/Restored.h"
#include "support/WebPeer.h"

#include <gmock/gmock.h>

namespace vorpex
{

/// The web managers, with the peer as their servers.
struct WebStage : testing::Test, ChangeableDevice {
    template <class Manager> static Manager& Add()
    {
        return SceneObject::Create("Manager").AddComponent<Manager>();
    }

    /// Starts a request with the handler that it is given, and waits for its response.
    static KESRESTResponse Await(const std::function<void(RESTResponseHandler)>& start)
    {
        std::optional<KESRESTResponse> result;
        start([&](const KESRESTResponse& response) { result = response; });
        EXPECT_FALSE(result) << "answered inside the call";
        WebPeer::WaitUntil([&] { return result.has_value(); });
        return *result;
    }

    WebPeer peer;
    World world;
};

} // namespace vorpex
