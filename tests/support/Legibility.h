#pragma once

#include "platform/scene/SceneObject.h"

#include <string>
#include <vector>

namespace vorpex
{

/// Whether everyone can read and hit what is on the screen. Measures what shows at or below some objects, in
/// the interface and in the world. A dp is 1/160 inch. Texts that are fading in or out aren't measured.
class Legibility
{
public:
    static constexpr float SMALLEST_TEXT_DP = 12;
    static constexpr float SMALLEST_TARGET_DP = 48;
    static constexpr float LOWEST_CONTRAST = 4.5f;
    /// From this size on bold letters, and all of ours are, count as large and need less contrast.
    static constexpr float LARGE_TEXT_DP = 18.7f;
    static constexpr float LOWEST_LARGE_CONTRAST = 3;

    struct Measure {
        std::string place;
        float value = 0;
        float needed = 0;
        bool IsEnough() const { return value >= needed * 0.995f; }
    };

    explicit Legibility(const std::vector<const SceneObject*>& argRoots);

    /// The smallest letters of each text, in dp.
    std::vector<Measure> TextSizes() const;
    /// For each control, the shorter side of the area in which a touch really reaches it, in dp. A control
    /// that is switched off, or partly scrolled out of view, is left out.
    std::vector<Measure> TouchTargets() const;
    /// Each text against its outline, or against the worst tenth of what lies behind it; the ratio goes from
    /// 1 to 21. Draws a frame.
    std::vector<Measure> Contrasts() const;
    /// One line for each text that runs into another, or into a button that it doesn't belong to.
    std::vector<std::string> FindOverlaps() const;

    /// One line for each fault of all four kinds.
    std::vector<std::string> FindFaults() const;

    /// What a finger can press now.
    std::vector<SceneObject*> Controls() const;
    /// In pixels.
    static Vector2 MiddleOf(const SceneObject& control);

private:
    std::vector<const SceneObject*> roots;
};

} // namespace vorpex
