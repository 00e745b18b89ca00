// Objects described in files, made as often as needed.
#pragma once

#include "platform/scene/Asset.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

/// `assets/templates/PATH.json`: nested objects with components and other templates; TemplateReader.h
/// explains the format. The file is read once; each instance is a copy, named like the template's root. Load
/// one with `AssetLibrary::Shared().Load<Template>("ui/MessageBox")`.
class Template : public Asset
{
public:
    ~Template() override;

    enum class Start { Active, Inactive };
    /// Makes the objects under a parent (or at the root), keeping the template's local placement. Every
    /// OnCreated has run when this returns, except under Start::Inactive: then when first activated.
    SceneObject& Instantiate(SceneObject* parent = nullptr, Start start = Start::Active) const;

    /// The component of the wanted class on the new object's root; logs and returns null, leaving nothing
    /// behind, when there is none.
    template <class T> T* Instantiate(SceneObject* parent = nullptr, Start start = Start::Active) const
    {
        SceneObject& object = Instantiate(parent, start);
        if (T* found = object.GetComponent<T>())
            return found;
        ReportMissing(typeid(T));
        object.Destroy();
        return nullptr;
    }

    /// For the asset library.
    static std::shared_ptr<Asset> Read(const std::string& path);

private:
    friend class TemplateReader;
    std::unique_ptr<SceneObject> Build() const; // not attached to a scene yet
    void ReportMissing(const std::type_info& component) const;

    explicit Template(const SceneObject& prototype);
    std::unique_ptr<Blueprint> blueprint;
};

} // namespace vorpex
