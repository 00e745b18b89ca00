#pragma once

#include "engine/bubbles/BulletColors.h"
#include "engine/records/IVorpexSerializable.h"
#include "tools/generator/Phase.h"

#include <array>

namespace vorpex
{

/// A recipe for levels: the phases, and the heights and colours that they work with.
struct GeneratorParams : IVorpexSerializable {
    static constexpr int DEFAULT_MIN_HEIGHT = 25;
    static constexpr int DEFAULT_MAX_HEIGHT = 35;

    PhaseList phasesList;
    int minHeight = DEFAULT_MIN_HEIGHT; // the row down to which lines and paths reach at least
    int maxHeight = DEFAULT_MAX_HEIGHT; // the last row that may hold bubbles
    std::array<bool, BulletColors::NUM_COLORS> basicColorsActive{true, true, true, true,
                                                                 true, true, true, true};

    void SetDefaultValues() { *this = {}; }
    void SaveData(JsonObject& dictionary) const override;
    /// Keys that name no phase are logged and left out.
    void LoadData(const JsonObject& dictionary) override;
};

} // namespace vorpex
