/*
 * Turns JSON into a tree of objects in two passes. Build creates an object and ReadMembers fills
 * it, coming back to Build through BuildChildren for each child; component fields are merely
 * queued in `pending`. Once the whole tree stands, ReadPendingComponents fills the queued
 * components, resolving their references through FindObject, and CheckRequiredFields looks at the
 * result. The queue points into the JSON, so the source must stay alive and unmoved until the read
 * is over. `root` is set once and then kept, so a reader serves one file.
 */
#include "platform/scene/TemplateReader.h"

#include "platform/base/Text.h"
#include "platform/scene/AssetText.h"
#include "platform/scene/FieldReader.h"
#include "platform/scene/RequiredFieldCheck.h"
#include "platform/scene/Template.h"

#include <algorithm>
#include <set>

namespace vorpex
{
namespace
{

// Names that the loop in ReadMembers lets pass. A new member of objects must be added here, or it
// is complained about even though it was read.
const std::set<std::string_view> objectMembers = {
    "name",  "active", "layer",   "space",    "template", "changes", "children", "anchors",
    "pivot", "size",   "margins", "position", "rotation", "scale",   "depth",    "incomplete"};
// Members that make an object an interface object when neither "space" nor the parent decides.
// "position", "rotation" and "scale" are left out because world objects take them too.
constexpr std::string_view RECT_MEMBERS[] = {"anchors", "pivot", "size", "margins", "depth"};

bool IsComponentName(const std::string& member)
{
    return !member.empty() && member[0] >= 'A' && member[0] <= 'Z';
}

/// Lists single members like fields, so that they are read and complained about alike.
struct Members {
    std::function<void(FieldVisitor&)> list;
    void Describe(FieldVisitor& fields) { list(fields); }
};

/// The end of an object's path is this path.
bool PathEndsWith(const SceneObject& object, std::string_view path, const SceneObject* above)
{
    // Compares from the last name upwards: for "Panel/Title" the object must be called Title, and
    // its parent must then match "Panel". The climb may use the name of `above`, but goes no
    // higher; a null `above` lets it go on to the topmost object.
    const std::size_t slash = path.rfind('/');
    if (object.Name() != path.substr(slash == path.npos ? 0 : slash + 1))
        return false;
    if (slash == path.npos)
        return true;
    return &object != above && object.Parent() &&
           PathEndsWith(*object.Parent(), path.substr(0, slash), above);
}

// Collects every match below `from`, not just the first, so that FindObject can tell a unique name
// from an ambiguous one. `from` itself isn't tested.
void FindByPathEnd(SceneObject& from, std::string_view path, const SceneObject* above,
                   std::vector<SceneObject*>& found)
{
    for (std::size_t i = 0; i < from.ChildCount(); ++i) {
        if (PathEndsWith(from.Child(i), path, above))
            found.push_back(&from.Child(i));
        FindByPathEnd(from.Child(i), path, above, found);
    }
}

} // namespace

std::optional<AnchorPair> ParseAnchors(std::string_view words)
{
    // Starts at the center, so a direction that no word mentions stays at 0.5: "top" gives (0.5,
    // 1) for both min and max.
    AnchorPair anchors{{0.5f, 0.5f}, {0.5f, 0.5f}};
    if (words == "stretch")
        return AnchorPair{{0, 0}, {1, 1}};
    bool hasHorizontal = false;
    bool hasVertical = false;
    bool isStretched = false;
    for (const std::string& word : Split(words, ' ')) {
        if (word == "left" || word == "right") {
            // The comparison yields 0 for left and 1 for right; likewise below, 0 for bottom and 1
            // for top.
            anchors.min.x = anchors.max.x = word == "right";
            hasHorizontal = true;
        } else if (word == "top" || word == "bottom") {
            anchors.min.y = anchors.max.y = word == "top";
            hasVertical = true;
        } else if (word == "stretch") {
            isStretched = true;
        } else if (word != "center") {
            return std::nullopt;
        }
    }
    if (!isStretched)
        return anchors;
    // The named side stays fixed and the other direction is stretched: "top stretch" gives min (0,
    // 1) and max (1, 1). "center stretch" names no side and "top left stretch" names two, so both
    // are refused.
    if (hasHorizontal == hasVertical)
        return std::nullopt; // "stretch" needs exactly one side beside it
    (hasVertical ? anchors.min.x : anchors.min.y) = 0;
    (hasVertical ? anchors.max.x : anchors.max.y) = 1;
    return anchors;
}

/// Resolves references from the component's object.
class TemplateReader::ComponentReader : public FieldReader
{
public:
    ComponentReader(const TemplateReader& argReader, Component& argComponent, const Json& source)
        : FieldReader(source, argReader.PlaceOf(argComponent), &ReportAssetProblem), reader(argReader),
          component(argComponent)
    {
    }

protected:
    SceneObject* FindObject(const std::string& path, std::string& problem) override
    {
        return reader.FindObject(component.Object(), path, problem);
    }

private:
    const TemplateReader& reader;
    Component& component;
};

std::unique_ptr<SceneObject> TemplateReader::ReadObject(const Json& source, const std::string& defaultName)
{
    // The order matters: references can be resolved only when all objects exist, and required
    // fields can be judged only after the components were read.
    std::unique_ptr<SceneObject> object = Build(source, nullptr, defaultName);
    ReadPendingComponents();
    const bool* isIncomplete = source["incomplete"].AsBool();
    if (object && !(isIncomplete && *isIncomplete))
        CheckRequiredFields(*object);
    return object;
}

std::vector<std::unique_ptr<SceneObject>> TemplateReader::ReadScene(const Json& source)
{
    std::unique_ptr<SceneObject> scene(new SceneObject("", SceneObject::Space::World));
    // Set before anything is built, so that Build doesn't take the first object of the list for
    // the root. Paths that begin with "/" then start at this nameless holder, and "/Shop/Title"
    // finds Title in the scene's object Shop.
    root = scene.get();
    BuildChildren(source["objects"], *scene);
    ReadPendingComponents();
    CheckRequiredFields(*scene);
    // The holder dies when this returns, so its objects must not go on pointing to it as their
    // parent.
    for (const auto& object : scene->children)
        object->parent = nullptr;
    return std::move(scene->children);
}

std::unique_ptr<SceneObject> TemplateReader::Build(const Json& source, SceneObject* parent,
                                                   const std::string& defaultName)
{
    // The object doesn't exist yet when these problems turn up, so messages name its parent, or
    // the default name at the root.
    const auto complain = [&](const std::string& problem) {
        ReportAssetProblem(file + ": " + (parent ? parent->FullPath() : defaultName), problem);
    };
    if (!source.AsObject()) {
        complain("an object must be { … }");
        return nullptr;
    }

    std::unique_ptr<SceneObject> object;
    if (const std::string path = source["template"].TextOr(""); !path.empty()) {
        std::string problem;
        const auto nested = std::static_pointer_cast<Template>(
            AssetLibrary::Shared().TryLoad(typeid(Template), path, problem));
        // Without its template the object is left out along with everything described inside it;
        // BuildChildren skips the null and goes on with the siblings.
        if (!nested) {
            complain(problem);
            return nullptr;
        }
        object = nested->Build();
    } else {
        if (source.AsObject()->contains("template"))
            complain("\"template\" must be the path of one");
        const std::string space = source["space"].TextOr("");
        if (source.AsObject()->contains("space") && space != "interface" && space != "world")
            complain("\"space\" must be \"world\" or \"interface\"");
        // An explicit "space" wins, then an interface parent, then the members present: "size"
        // alone makes an interface object even below a world parent.
        const bool isInterface =
            space == "interface" || (space.empty() && parent && parent->GetRectTransform()) ||
            (space.empty() &&
             std::ranges::any_of(RECT_MEMBERS, [&](auto name) { return source.AsObject()->contains(name); }));
        object.reset(new SceneObject(defaultName, isInterface ? SceneObject::Space::Interface
                                                              : SceneObject::Space::World));
        // Set before ReadMembers builds the children, which take their layer from this object in
        // the same way.
        object->layer = parent ? parent->layer : 0;
    }

    // Has to happen before ReadMembers: that builds the children, the first of which would
    // otherwise become the root, and "changes" are looked up from the root at once.
    if (!root)
        root = object.get();
    // The parent is known from here on, for paths in messages and for "..", but the object enters
    // the parent's list only after Build has returned it.
    object->parent = parent;
    ReadMembers(*object, source);
    return object;
}

void TemplateReader::BuildChildren(const Json& children, SceneObject& parent)
{
    const JsonArray* list = children.AsArray();
    if (!list)
        return Complain(parent, "its objects must be a list: [ … ]");
    for (const Json& child : *list)
        if (auto built = Build(child, &parent, "Object"))
            parent.children.push_back(std::move(built));
}

// Serves new objects as well as existing ones reached through "changes", so members start from the
// object's current values instead of from defaults.
void TemplateReader::ReadMembers(SceneObject& object, const Json& source)
{
    Members members{[&](FieldVisitor& fields) {
        fields("name", object.name);
        fields("active", object.active);
        int layer = object.layer;
        VORPEX_FIELDS(fields, layer);
        if (layer < 0 || layer > 31)
            Complain(object, "layers go from 0 to 31");
        else if (layer != object.layer)
            object.SetLayerRecursively(layer);
    }};
    // Unknown members are ignored here because the same JSON object also holds components,
    // children and placement; the loop below does the complaining.
    FieldReader(source, file + ": " + object.FullPath(), &ReportAssetProblem,
                FieldReader::UnknownFields::Ignore)
        .Read(members);

    if (object.rectTransform)
        ReadRect(*object.rectTransform, source);
    else
        ReadPlace(*object.transform, source);

    for (const auto& [name, value] : *source.AsObject()) {
        if (IsComponentName(name))
            AddComponents(object, name, value);
        else if (name == "children")
            BuildChildren(value, object);
        else if (name == "changes")
            ReadChanges(object, value);
        else if (!objectMembers.contains(name))
            Complain(object, "there is no member \"" + name + "\"; components begin with a capital letter");
    }
}

void TemplateReader::ReadPlace(Transform& place, const Json& source)
{
    Members members{[&](FieldVisitor& fields) { place.Describe(fields); }};
    FieldReader(source, file + ": " + place.Object().FullPath(), &ReportAssetProblem,
                FieldReader::UnknownFields::Ignore)
        .Read(members);
    // These names are in objectMembers, so without this check they would be dropped silently on an
    // object that is in world space.
    for (const std::string_view name : RECT_MEMBERS)
        if (source.AsObject()->contains(name))
            Complain(place.Object(), "a world object has no \"" + std::string(name) + "\"");
}

void TemplateReader::ReadRect(RectTransform& rect, const Json& source)
{
    const std::string place = file + ": " + rect.Object().FullPath();
    // Gives nothing when the member is absent or isn't text, so the caller reads numbers instead.
    // Words that can't be understood are reported and count as the center.
    const auto readWords = [&](const char* member) -> std::optional<AnchorPair> {
        const std::string* words = source[member].AsText();
        if (!words)
            return std::nullopt;
        if (const auto anchors = ParseAnchors(*words))
            return anchors;
        ReportAssetProblem(place + "." + member, "\"" + *words + "\" is no place like \"top left\"");
        return AnchorPair{{0.5f, 0.5f}, {0.5f, 0.5f}};
    };

    Members members{[&](FieldVisitor& fields) {
        if (const auto words = readWords("pivot")) {
            // For words without "stretch" min and max are equal, so min alone is the pivot: "top"
            // gives (0.5, 1).
            rect.SetPivot(words->min);
        } else {
            Vector2 pivot = rect.Pivot();
            VORPEX_FIELDS(fields, pivot);
            rect.SetPivot(pivot);
        }

        // Skipped when the file gives no anchors, so a change to a nested template that leaves
        // them out doesn't reset the size below.
        if (source.AsObject()->contains("anchors")) {
            AnchorPair anchors{rect.AnchorMin(), rect.AnchorMax()};
            if (const auto words = readWords("anchors")) {
                anchors = *words;
            } else {
                Rect corners = Rect::FromMinMax(anchors.min, anchors.max);
                fields("anchors", corners); // [min x, min y, max x, max y]
                anchors = {{corners.x, corners.y}, {corners.width, corners.height}};
            }
            rect.SetAnchors(anchors.min, anchors.max);
            // A stretched side fills its parent unless told otherwise.
            Vector2 size = rect.SizeDelta();
            // With "top stretch" the anchors' x runs from 0 to 1, so the width becomes 0 and the
            // height is kept. "size" is read afterwards and can still set another width.
            if (anchors.min.x != anchors.max.x)
                size.x = 0;
            if (anchors.min.y != anchors.max.y)
                size.y = 0;
            rect.SetSizeDelta(size);
        }

        Vector2 size = rect.SizeDelta();
        VORPEX_FIELDS(fields, size);
        rect.SetSizeDelta(size);
        Vector2 position = rect.AnchoredPosition();
        VORPEX_FIELDS(fields, position);
        rect.SetAnchoredPosition(position);

        if (source.AsObject()->contains("margins")) {
            Rect margins; // left, top, right, bottom
            if (const auto all = source["margins"].AsReal())
                margins.x = margins.y = margins.width = margins.height = static_cast<float>(*all);
            else
                VORPEX_FIELDS(fields, margins);
            // Margins come after size and position, so they have the last word on a stretched
            // axis. The other axis gets back the offset it already had.
            const bool isWide = rect.AnchorMin().x != rect.AnchorMax().x;
            const bool isHigh = rect.AnchorMin().y != rect.AnchorMax().y;
            if (!isWide && !isHigh)
                Complain(rect.Object(), "margins need stretched anchors");
            const Vector2 min = rect.OffsetMin();
            const Vector2 max = rect.OffsetMax();
            // Offsets count right and up from the anchors, margins inwards from the edges, hence
            // the minus signs. Stretched both ways, [10, 20, 30, 40] gives the minimum (10, 40)
            // and the maximum (-30, -20).
            rect.SetOffsetMin({isWide ? margins.x : min.x, isHigh ? margins.height : min.y});
            rect.SetOffsetMax({isWide ? -margins.width : max.x, isHigh ? -margins.y : max.y});
        }

        // The "position" of an interface object has two numbers, so its z has a member of its own.
        // These three are written straight into the fields instead of through setters, which is
        // why MarkMoved follows.
        fields("depth", rect.position.z);
        fields("rotation", rect.rotation);
        fields("scale", rect.scale);
        rect.MarkMoved();
    }};
    FieldReader(source, place, &ReportAssetProblem, FieldReader::UnknownFields::Ignore).Read(members);
}

void TemplateReader::AddComponents(SceneObject& object, const std::string& type, const Json& source)
{
    std::vector<const Json*> sources;
    if (const JsonArray* list = source.AsArray())
        for (const Json& item : *list)
            sources.push_back(&item);
    else
        sources.push_back(&source);

    // A nested template's components are changed, missing ones added.
    std::vector<Component*> present;
    // Matches by registered class name and keeps the order of the components, because sources are
    // paired with them by position.
    for (const auto& component : object.components)
        if (ComponentTypes::NameOf(*component) == type)
            present.push_back(component.get());

    // The first source goes to the first component of the class, and so on: if a nested template
    // has one Image and the file lists two, the first changes it and the second is added. An
    // unknown class ends the loop, since no later source could be created either.
    for (std::size_t i = 0; i < sources.size(); ++i) {
        if (i >= present.size()) {
            auto made = ComponentTypes::Create(type);
            if (!made)
                return Complain(object, "there is no component \"" + type + "\"");
            present.push_back(&object.Adopt(std::move(made)));
        }
        // The component exists from now on, but its fields wait for ReadPendingComponents.
        pending.push_back({present[i], sources[i]});
    }
}

void TemplateReader::ReadChanges(SceneObject& object, const Json& changes)
{
    const JsonObject* list = changes.AsObject();
    if (!list)
        return Complain(object, "\"changes\" must be { \"path\": { … } }");
    for (const auto& [path, change] : *list) {
        std::string problem;
        // Looked up at once, unlike references in components. This works for a nested template
        // because Build has already made all of its objects.
        SceneObject* changed = FindObject(object, path, problem);
        if (!changed)
            Complain(object, problem);
        else if (change.AsObject())
            ReadMembers(*changed, change);
        else
            Complain(*changed, "a change must be { … }");
    }
}

void TemplateReader::ReadPendingComponents()
{
    for (const PendingComponent& item : pending) {
        // "enabled" isn't left to each class's Describe; it is listed in front, so that one reader
        // handles it together with the component's own fields.
        Members members{[&item](FieldVisitor& fields) {
            fields("enabled", item.component->enabled);
            item.component->Describe(fields);
        }};
        ComponentReader(*this, *item.component, *item.source).Read(members);
    }
    pending.clear();
}

void TemplateReader::CheckRequiredFields(const SceneObject& object) const
{
    // Reports each empty field and goes on; nothing is removed from the tree.
    for (const auto& component : object.components)
        for (const std::string& field : RequiredFieldCheck::EmptyFieldsOf(*component))
            ReportAssetProblem(PlaceOf(*component) + field, RequiredFieldCheck::PROBLEM);
    for (const auto& child : object.children)
        CheckRequiredFields(*child);
}

std::string TemplateReader::PlaceOf(const Component& component) const
{
    // Reads like "templates/ui/Notice.json: Notice/Title, TextLabel".
    return file + ": " + component.Object().FullPath() + ", " + ComponentTypes::NameOf(component);
}

SceneObject* TemplateReader::FindObject(SceneObject& from, const std::string& path,
                                        std::string& problem) const
{
    if (path == ".")
        return &from;
    if (path == ".." || path.starts_with("../")) {
        // Each ".." climbs one parent and the rest is resolved from there: "../Title" in
        // Notice/Close looks for "Title" from Notice.
        if (from.parent)
            return path == ".." ? from.parent : FindObject(*from.parent, path.substr(3), problem);
        problem = "nothing is above \"" + from.name + "\"";
        return nullptr;
    }
    if (path.starts_with('/')) {
        const std::string wanted = path.substr(1);
        if (wanted == root->name)
            return root;
        // The root's own name may be given or left out: below a root called Shop, "/Shop/Title"
        // and "/Title" both look for the child "Title". The nameless root of a scene has nothing
        // to cut off.
        const bool namesRoot = !root->name.empty() && wanted.starts_with(root->name + "/");
        if (SceneObject* found = root->FindChild(namesRoot ? wanted.substr(root->name.size() + 1) : wanted))
            return found;
    }
    // An exact path from here comes before matching by ends, so a direct child "Title" is chosen
    // even when deeper objects share the name.
    if (SceneObject* exact = from.FindChild(path))
        return exact;

    std::vector<SceneObject*> found;
    FindByPathEnd(from, path, &from, found);
    // The whole file is searched only if nothing matched below; several matches below are already
    // ambiguous. This second search also lets a path reach above `from`: "Notice/Close/Label"
    // asked from Close fails in the first search and is found here.
    if (found.empty()) {
        // Tested separately because FindByPathEnd looks only at children.
        if (PathEndsWith(*root, path, root))
            found.push_back(root);
        FindByPathEnd(*root, path, nullptr, found);
    }
    if (found.size() == 1)
        return found.front();
    problem = found.empty() ? "there is no object \"" + path + "\""
                            : "several objects are called \"" + path + "\"; write more of the path";
    return nullptr;
}

void TemplateReader::Complain(const SceneObject& object, const std::string& problem) const
{
    ReportAssetProblem(file + ": " + object.FullPath(), problem);
}

} // namespace vorpex
