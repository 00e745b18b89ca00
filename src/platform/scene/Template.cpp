/*
 * Reads a template file into a prototype through TemplateReader, keeps only a blueprint taken from
 * it, and builds each instance from that blueprint before attaching it.
 */
#include "platform/scene/Template.h"

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/scene/AssetText.h"
#include "platform/scene/Blueprint.h"
#include "platform/scene/TemplateReader.h"

namespace vorpex
{
namespace
{

const RegisterAssetLoader<Template> templateLoader("template", &Template::Read);

} // namespace

Template::Template(const SceneObject& prototype) : blueprint(std::make_unique<Blueprint>(prototype)) {}

Template::~Template() = default;

std::shared_ptr<Asset> Template::Read(const std::string& path)
{
    const std::string file = "templates/" + path + ".json";
    const Json source = ReadAssetJson(file);
    // The root's default name is the last part of the path: "ui/MessageBox" gives "MessageBox".
    // Without a slash, rfind's npos plus 1 wraps to 0 and the whole path is taken.
    const auto prototype = TemplateReader(file).ReadObject(source, path.substr(path.rfind('/') + 1));
    return prototype ? std::shared_ptr<Asset>(new Template(*prototype)) : nullptr;
}

std::unique_ptr<SceneObject> Template::Build() const
{
    return blueprint->Build();
}

SceneObject& Template::Instantiate(SceneObject* parent, Start start) const
{
    auto object = Build();
    // Must come before Attach, which would otherwise give an active object its callbacks.
    if (start == Start::Inactive)
        object->active = false;
    return SceneObject::Attach(std::move(object), parent);
}

void Template::ReportMissing(const std::type_info& component) const
{
    LogError("The template \"" + AssetPath() + "\" has no " + TypeName(component) + " on its first object.");
}

} // namespace vorpex
