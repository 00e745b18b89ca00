/*
 * Moves the fields of an action into a JSON object or out of one, with the same call for both
 * directions. An action's Describe calls the overload that fits each field's type, and the
 * overload writes if a target is set and reads from the source otherwise. Bubbles, effectors,
 * bullets and chain paths become nested records, the rest plain values. Because one Describe
 * serves both ways, the keys cannot drift apart between saving and loading.
 */
#include "engine/actions/ActionFields.h"

#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"

namespace vorpex
{

const JsonArray& ActionFields::List(std::string_view key) const
{
    // The result is a reference, so a missing key or a value that is no array needs an empty list
    // that outlives the call. Only loading may come here, since source is null while saving.
    static const JsonArray none;
    const JsonArray* list = GetValue(*source, key).AsArray();
    return list ? *list : none;
}

template <class Record> void ActionFields::Save(std::string_view key, const std::shared_ptr<Record>& record)
{
    // An empty pointer leaves no key behind, not even a null value.
    if (record)
        (*target)[key] = SaveData(*record);
}

void ActionFields::operator()(std::string_view key, BubblePtr& bubble)
{
    // Loading builds a new object, never the one that stands on a board. Actions that change a
    // bubble therefore look up the board's own first.
    if (target)
        Save(key, bubble);
    else
        bubble = Bubble::NewBubbleFromData(GetValue(*source, key));
}

void ActionFields::operator()(std::string_view key, BubbleEffectorPtr& effector)
{
    if (target)
        Save(key, effector);
    else
        effector = BubbleEffector::NewEffectorFromData(GetValue(*source, key));
}

void ActionFields::operator()(std::string_view key, BulletBubblePtr& bullet)
{
    if (target)
        Save(key, bullet);
    else
        bullet = BulletBubble::NewBulletFromData(GetValue(*source, key));
}

void ActionFields::operator()(std::string_view key, int& number)
{
    // Loading overwrites whatever default the constructor gave: without the key the number becomes
    // 0.
    if (target)
        (*target)[key] = number;
    else
        number = GetIntValue(*source, key, 0);
}

void ActionFields::operator()(std::string_view key, float& number)
{
    if (target)
        (*target)[key] = number;
    else
        number = GetFloatValue(*source, key, 0);
}

void ActionFields::operator()(std::string_view key, RowCol& cell)
{
    // Unlike the numbers, a cell that cannot be read keeps the value it had before the call.
    if (target)
        (*target)[key] = ToJson(cell);
    else
        cell = ToRowCol(GetValue(*source, key)).value_or(cell);
}

void ActionFields::operator()(std::string_view key, TriggeredBy& cause)
{
    // The cause is stored by name, so renumbering the enum leaves old records readable, while
    // renaming an enumerator does not. An unknown name loads as Invalid.
    if (target)
        (*target)[key] = NameOf(cause);
    else
        cause = EnumFromName<TriggeredBy>(GetValue(*source, key).TextOr("")).value_or(TriggeredBy::Invalid);
}

void ActionFields::operator()(std::string_view keyX, std::string_view keyY, std::vector<Vector2>& points)
{
    if (target) {
        JsonArray x, y;
        for (const Vector2 point : points) {
            x.emplace_back(point.x);
            y.emplace_back(point.y);
        }
        (*target)[keyX] = std::move(x);
        (*target)[keyY] = std::move(y);
        return;
    }
    const JsonArray& x = List(keyX);
    const JsonArray& y = List(keyY);
    // The shorter list decides: three x and two y give two points.
    for (std::size_t i = 0; i < std::min(x.size(), y.size()); ++i)
        points.push_back({x[i].FloatOr(0), y[i].FloatOr(0)});
}

void ActionFields::operator()(std::string_view key, std::vector<std::shared_ptr<BubbleChainPath>>& chainPaths)
{
    if (target)
        SaveChainPaths(key, chainPaths);
    else
        LoadChainPaths(key, chainPaths);
}

void ActionFields::SaveChainPaths(std::string_view key,
                                  const std::vector<std::shared_ptr<BubbleChainPath>>& chainPaths)
{
    JsonArray records;
    for (const auto& chainPath : chainPaths) {
        // Pointers cannot be stored, so a parent becomes its index in this same list. If B forks
        // from A and C from B, the list A, B, C stores -1, 0 and 1. A parent outside the list also
        // gives -1.
        const auto parent = std::ranges::find(chainPaths, chainPath->GetParentChainPath());
        JsonObject record;
        record[SaveLoadKeys::PARENT_INDEX] = parent == chainPaths.end() ? -1 : parent - chainPaths.begin();
        chainPath->SaveData(record);
        records.emplace_back(std::move(record));
    }
    (*target)[key] = std::move(records);
}

void ActionFields::LoadChainPaths(std::string_view key,
                                  std::vector<std::shared_ptr<BubbleChainPath>>& chainPaths)
{
    chainPaths.clear();
    for (const Json& json : List(key)) {
        const JsonObject* record = json.AsObject();
        if (!record)
            continue;
        auto chainPath = std::make_shared<BubbleChainPath>();
        chainPath->LoadData(*record);
        // A fork comes after the path that it leaves; anything else would be a ring.
        const int parent = GetIntValue(*record, SaveLoadKeys::PARENT_INDEX, -1);
        // The path itself is not in the list yet, so the second record may name parent 0 but not
        // 1. The fork point comes from LoadData, which has to run first.
        if (parent >= 0 && parent < static_cast<int>(chainPaths.size()))
            chainPath->SetChainParent(chainPaths[parent], chainPath->GetForkPoint());
        chainPaths.push_back(std::move(chainPath));
    }
}

} // namespace vorpex
