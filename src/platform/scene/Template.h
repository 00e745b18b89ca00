// Objects described in files, made as often as needed.
#pragma once

#include "platform/scene/Asset.h"
#include "platform/scene/Forward.h"

namespace vorpex
{

/// `assets/templates/PATH.json`: nested objects with components and other templates. Read once into a
/// prototype; each instance is a copy of it.
/// `AssetLibrary::Shared().Load<Template>("Prefabs/UI/MessageBox")`.
class Template : public Asset
{
public:
    ~Template() override;

    enum class Start { Active, Inactive };
    /// Makes the objects under a parent (or at the root), keeping the template's local placement. Every
    /// OnCreated has run when this returns, except under Start::Inactive: then when first activated.
    SceneObject& Instantiate(SceneObject* parent = nullptr, Start start = Start::Active) const;

    /// The component of the wanted class on the new object's root; logs and returns null when there is none.
    template <class T> T* Instantiate(SceneObject* parent = nullptr, Start start = Start::Active) const;

private:
    friend class TemplateReader;
    struct Prototype;
    Template();
    std::unique_ptr<Prototype> prototype;
};

} // namespace vorpex
