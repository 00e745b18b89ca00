#pragma once

namespace vorpex
{

/// How a dragged map moves: with the finger, then ever more slowly, and never beyond its ends. World units
/// for each frame; positive moves the content up.
struct ScrollMotion {
    float speed = 0;
    float dragOffset = 0; // the finger's last step, without the speed limit; its sign outlasts the touch

    bool IsUpwards() const { return dragOffset >= 0; }
    bool IsAtRest() const { return dragOffset == 0; }

    void Drag(float step, float maximumSpeed);
    /// Slows down by so much, and comes to rest instead of turning round.
    void Coast(float speedLoss);
    /// Pulls the speed towards 0 like a critically damped spring. `change` is the spring's state; it stays
    /// below `maximumChange` a second.
    void Damp(float& change, float smoothSeconds, float maximumChange, float seconds);
    /// Shortens this frame's move to the way that is left. What is beyond its end already only moves back.
    void LimitUpwards(float room);
    void LimitDownwards(float room);
};

} // namespace vorpex
