#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// A scrollbar that shows while its list moves.
class KESFadingScrollbar : public Component
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;

private:
    enum class State { Showing, Hiding };
    void HandleScrolled(Vector2 position);

    Ref<ScrollView> targetScrollingArea;
    Ref<Image> targetImage;
    Color colorVisible = Color::White();
    bool showOnEnable = false;
    float hideWaitDuration = 0.5f; // seconds after the last movement
    float fadeInSpeed = 3;         // alpha a second
    float fadeOutSpeed = 1;
    State curState = State::Hiding;
    float timeUntilHide = 0;
};

} // namespace vorpex
