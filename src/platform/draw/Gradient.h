#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Forward.h"

#include <vector>

namespace vorpex
{

/// Colours along a time from 0 to 1. Colours and alphas have keys of their own, each sorted by time. Between
/// keys values blend; before the first and after the last they stay. Without keys it is white and opaque.
class Gradient
{
public:
    struct ColorKey {
        float time = 0;
        Color color; // its alpha is ignored
        bool operator==(const ColorKey&) const = default;
        void Describe(FieldVisitor& fields);
    };
    struct AlphaKey {
        float time = 0;
        float alpha = 1;
        bool operator==(const AlphaKey&) const = default;
        void Describe(FieldVisitor& fields);
    };
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;

    Gradient() = default;
    /// Spreads the colours evenly from 0 to 1.
    explicit Gradient(std::initializer_list<Color> colorsAndAlphas);

    Color Evaluate(float time) const;
    bool operator==(const Gradient&) const = default;
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex
