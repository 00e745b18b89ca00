// References by text in designers' data, so that the asset is loaded only when it is needed.
#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Asset.h"
#include "platform/scene/Describe.h"

#include <string>

namespace vorpex
{

class Template;
class TextAsset;
class Texture;

class KESStringBackedAsset
{
public:
    /// The project path: "Assets/Art/Resources/Popups/Frame.png". Empty while unset.
    const std::string& assetPath() const { return _assetPath; }
    void SetAssetPath(std::string path);
    bool IsSet() const { return !_assetPath.empty(); }
    Listener<const std::string&> assetPathChanged;

    /// "Popups/Frame".
    std::string GetFixedPath() const;
    /// Null, without a message, when there is none. The object belongs to the asset library, not to a handle.
    template <class T> std::shared_ptr<T> LoadFromResources() const
    {
        std::string problem;
        return IsSet() ? std::dynamic_pointer_cast<T>(
                             AssetLibrary::Shared().TryLoad(AssetFamily<T>(), GetFixedPath(), problem))
                       : nullptr;
    }

    /// In files a plain member: `"frame": { "assetPath": "Popups/Frame" }`.
    void Describe(FieldVisitor& fields) { fields("assetPath", _assetPath); }

private:
    std::string _assetPath;
};

class KESStringBackedTextureAsset : public KESStringBackedAsset
{
public:
    std::vector<std::string> FindMistakes() const;
};
/// Of a template.
class KESStringBackedGameObjectAsset : public KESStringBackedAsset
{
public:
    std::vector<std::string> FindMistakes() const;
};
class KESStringBackedTextAsset : public KESStringBackedAsset
{
};

} // namespace vorpex
