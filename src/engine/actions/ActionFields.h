#pragma once

#include "engine/Forward.h"
#include "engine/bubbles/BubbleAttributes.h"
#include "engine/grid/RowCol.h"
#include "platform/base/Geometry.h"
#include "platform/base/Json.h"

#include <string_view>

namespace vorpex
{

/// Saves or loads the fields that an action names in its Describe. Empty pointers are not written. A field
/// whose key is missing stays empty, or reads as 0.
class ActionFields
{
public:
    static ActionFields Saving(JsonObject& argTarget) { return {nullptr, &argTarget}; }
    static ActionFields Loading(const JsonObject& argSource) { return {&argSource, nullptr}; }

    void operator()(std::string_view key, BubblePtr& bubble);
    void operator()(std::string_view key, BubbleEffectorPtr& effector);
    void operator()(std::string_view key, BulletBubblePtr& bullet);
    void operator()(std::string_view key, int& number);
    void operator()(std::string_view key, float& number);
    void operator()(std::string_view key, RowCol& cell);
    void operator()(std::string_view key, TriggeredBy& cause);
    /// Stores points as two lists, of their x and of their y.
    void operator()(std::string_view keyX, std::string_view keyY, std::vector<Vector2>& points);
    void operator()(std::string_view key, std::vector<std::shared_ptr<BubbleChainPath>>& chainPaths);

private:
    ActionFields(const JsonObject* argSource, JsonObject* argTarget) : source(argSource), target(argTarget) {}
    const JsonArray& List(std::string_view key) const;
    template <class Record> void Save(std::string_view key, const std::shared_ptr<Record>& record);
    void SaveChainPaths(std::string_view key,
                        const std::vector<std::shared_ptr<BubbleChainPath>>& chainPaths);
    void LoadChainPaths(std::string_view key, std::vector<std::shared_ptr<BubbleChainPath>>& chainPaths);

    const JsonObject* source;
    JsonObject* target;
};

} // namespace vorpex
