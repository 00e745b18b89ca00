// Builds objects from template and scene files.
#pragma once

#include "platform/base/Json.h"
#include "platform/scene/SceneObject.h"

#include <optional>

namespace vorpex
{

/// An object in a file has its placement, its components under their class names, and its children:
///
///     {
///         "name": "Notice",
///         "anchors": "top stretch",
///         "pivot": "top",
///         "size": [0, 400],
///         "Image": { "sprite": "popup/button_green", "type": "Sliced" },
///         "KESTMPButton": { "label": "Title" }, // a reference, by the object's path
///         "children": [
///             { "name": "Title", "anchors": "stretch", "TextLabel": { "text": "Hello" } },
///             {
///                 "template": "ui/Button",
///                 "name": "Close",
///                 "position": [0, -400],
///                 "changes": { "Label": { "TextLabel": { "text": "Close" } } }
///             }
///         ]
///     }
///
/// Anchors, a pivot, a size, margins or a depth make it an interface object, as does an interface parent.
///
/// World objects take `position` [x, y, z], `rotation` (degrees) and `scale`. Interface objects take
/// `anchors`, `pivot`, `position` (from the anchors), `size` (beyond the distance of the anchors), `margins`
/// (to the parent's edges where stretched: one number or [left, top, right, bottom]), `depth`, `rotation`,
/// `scale`. Anchors and pivots may be words: "center", "top left", "stretch", "top stretch". All objects take
/// `name`, `active`, `layer` (else the parent's) and `space` ("world" or "interface"); components take
/// `enabled`; two components of one class stand in a list.
///
/// A nested template's own objects are changed under `changes`, by path; whatever else is given beside
/// "template" changes its root.
///
/// A reference names an object by the end of its path: first below the component's object, then anywhere
/// in the file. "." is the object itself, ".." its parent, "/Shop/Title" starts at the file's root.
///
/// Every required field (Describe.h) must be set once the file is read. A template that leaves some to the
/// files that nest it says `"incomplete": true` at its root.
///
/// Each mistake is logged with file and place; the rest of the file still loads.
class TemplateReader
{
public:
    /// `file` is for messages.
    explicit TemplateReader(std::string argFile) : file(std::move(argFile)) {}

    /// The object with its descendants, not attached to a scene yet.
    std::unique_ptr<SceneObject> ReadObject(const Json& source, const std::string& defaultName);
    /// `{ "objects": [ … ] }`.
    std::vector<std::unique_ptr<SceneObject>> ReadScene(const Json& source);

private:
    class ComponentReader;
    struct PendingComponent {
        Component* component;
        const Json* source;
    };

    std::unique_ptr<SceneObject> Build(const Json& source, SceneObject* parent,
                                       const std::string& defaultName);
    void BuildChildren(const Json& children, SceneObject& parent);
    /// Reads everything but the fields of components: these may refer to objects still to come.
    void ReadMembers(SceneObject& object, const Json& source);
    void ReadPlace(Transform& place, const Json& source);
    void ReadRect(RectTransform& rect, const Json& source);
    void AddComponents(SceneObject& object, const std::string& type, const Json& source);
    void ReadChanges(SceneObject& object, const Json& changes);
    void ReadPendingComponents();
    void CheckRequiredFields(const SceneObject& object) const;

    SceneObject* FindObject(SceneObject& from, const std::string& path, std::string& problem) const;
    std::string PlaceOf(const Component& component) const;
    void Complain(const SceneObject& object, const std::string& problem) const;

    std::string file;
    SceneObject* root = nullptr;
    std::vector<PendingComponent> pending;
};

/// Anchors or a pivot, as ParseAnchors reads them from words like "top left".
struct AnchorPair {
    Vector2 min;
    Vector2 max;
};
std::optional<AnchorPair> ParseAnchors(std::string_view words);

} // namespace vorpex
