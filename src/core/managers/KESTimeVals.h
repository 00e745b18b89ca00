#pragma once

namespace vorpex
{

/// The two frame times that every per-frame update receives.
struct KESTimeVals {
    float deltaGameTime = 0; // seconds for game logic, at most 0.2 in one frame
    float deltaRealTime = 0; // seconds since the last frame

    static const KESTimeVals ZERO;
    static const KESTimeVals ONE;

    bool operator==(const KESTimeVals&) const = default;
    /// Each time by its own factor.
    friend constexpr KESTimeVals operator*(KESTimeVals a, KESTimeVals b)
    {
        return {a.deltaGameTime * b.deltaGameTime, a.deltaRealTime * b.deltaRealTime};
    }
};

inline constexpr KESTimeVals KESTimeVals::ZERO{0, 0};
inline constexpr KESTimeVals KESTimeVals::ONE{1, 1};

} // namespace vorpex
