#pragma once

#include "framework/assets/DOVAssetBundleResource.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// The colours and the background of one event's map.
class DOVEventMapTheme : public DataAsset
{
public:
    // The screen.
    Color mapBackgroundColor; // header and footer
    Color subheaderColor;
    Color dividerColor;
    Color progressionColor;
    Color buttonColor;

    // The road.
    Color mapPathColor;
    Color mapPathFilledColor;

    // Nodes.
    Color nodeBaseColor;
    Color nodeDarkColor;
    Color nodeOuterCircleColor;
    Color nodeOutlineColor;       // of levels to come
    Color StartColor;             // of the current level
    Color nodeOutlineFilledColor; // of won levels

    // Decorations.
    Color decorationNodeCenterColor;
    Color decorationNodeIconLockedColor;
    Color decorationNodeIconUnlockedColor;
    Color decorationCardBackColor;
    Color decorationCardBackOutlineColor;
    Color decorationHighLightColor;

    DOVAssetBundleSpriteResourceDefinition mapBackgroundResourceDefinition;
    /// Null, with a message, when it can't be loaded.
    std::shared_ptr<Sprite> mapBackgroundSprite() const;

    void Describe(FieldVisitor& fields) override;

private:
    mutable DOVAssetBundleResource<Sprite> mapBackgroundResource;
};

} // namespace vorpex
