#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

class FieldVisitor;

/// Simulated notches: insets as fractions of the screen's size.
struct KESDebugSafeAreaInsets {
    struct Insets {
        float left = 0, top = 0, right = 0, bottom = 0;
        void Describe(FieldVisitor& fields);
    };
    bool enabled = false;
    Insets portrait;
    Insets landscape;

    /// In pixels.
    Rect GetCurrSafeAreaRect() const;
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex
