// Fits board, shooter, header and footer to the screen.
#pragma once

#include "game/screens/BubbleScreenLayout.h"

#include <memory>

namespace vorpex
{

/// What a layout pass starts from.
struct BubbleScreenMeasures {
    Vector2 screen;           // pixels
    float canvasHeight = 0;   // canvas units, like all that follow
    float safeAreaTop = 0;    // taken by a notch
    float safeAreaBottom = 0; // taken by a bar
    float bannerHeight = 0;   // 0 on screens without banners
    int boardColumns = 0;
    float shooterToBottomRowDist = 0; // rows

    /// As screen, interface and level session are now.
    static BubbleScreenMeasures Current();
    /// Long side ÷ short side.
    float AspectRatio() const;
};

/// The camera shows board and shooter as large as the bands of the interface leave room for. What room is
/// left over goes to the shooter's band up to its maximum, and then to the header.
class BubbleScreenPositionerBase
{
public:
    explicit BubbleScreenPositionerBase(std::shared_ptr<BubbleScreenLayoutParameters> parameters);
    virtual ~BubbleScreenPositionerBase() = default;

    void LayoutPlayfield(const BubbleScreenMeasures& measures);

    const BubbleScreenLayoutValues& LayoutValues() const { return layoutValues; }
    const Rect& CameraRect() const { return cameraRect; }       // world, centred on the origin
    const Rect& GameBoardRect() const { return gameBoardRect; } // world, centred on the origin
    const BubbleScreenLayoutParameters& PlayfieldParameters() const { return *playfieldParameters; }

protected:
    /// Half the height that the camera sees.
    virtual float CalculateCameraOrthographicSize(const BubbleScreenMeasures& measures) const = 0;
    virtual void LayoutForOrientation(const BubbleScreenMeasures& measures,
                                      BubbleScreenLayoutValues& values) const;
    float CalculateMinimumCameraHeight(const BubbleScreenMeasures& measures) const;

private:
    static Rect CalcGameBoardRect(const BubbleScreenMeasures& measures);
    static Rect CalcCameraRect(const BubbleScreenMeasures& measures, float orthographicSize);

    std::shared_ptr<BubbleScreenLayoutParameters> playfieldParameters;
    BubbleScreenLayoutValues layoutValues;
    Rect cameraRect;
    Rect gameBoardRect;
};

/// The whole width of the board is always in sight.
class BubbleScreenPositionerPortrait : public BubbleScreenPositionerBase
{
public:
    using BubbleScreenPositionerBase::BubbleScreenPositionerBase;

protected:
    float CalculateCameraOrthographicSize(const BubbleScreenMeasures& measures) const override;
};

class BubbleScreenPositionerLandscape : public BubbleScreenPositionerBase
{
public:
    using BubbleScreenPositionerBase::BubbleScreenPositionerBase;

protected:
    float CalculateCameraOrthographicSize(const BubbleScreenMeasures& measures) const override;
};

} // namespace vorpex
