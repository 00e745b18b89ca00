#pragma once

#include "game/Forward.h"
#include "platform/base/Listener.h"
#include "platform/scene/Forward.h"

namespace vorpex
{

class ClipPlayer;

/// The banners that fly over a level as it begins.
struct IntroBanner {
    Ref<RectTransform> popupContainer; // active only while the banner plays
    Ref<ClipPlayer> popupAnimation;
    float popupAnimationShowDuration = 0; // seconds until the level's music starts

    /// Not started. However it ends, the banner is hidden afterwards.
    TweenerPtr GetTween(float delay, const Listener<>& onBegin) const;
    void Hide() const;

    void Describe(FieldVisitor& fields);
};

} // namespace vorpex
