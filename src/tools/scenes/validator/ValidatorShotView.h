#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Template.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"

namespace vorpex
{

/// A test's shot on the tool's board: the shooter, the bumper, the dotted guide line and the landing place.
class ValidatorShotView : public Component
{
public:
    static constexpr int GUIDE_DOT_POOL_SIZE = 200;

    /// Where the board's lowest row puts them. The bumper jumps; 0 seconds lets the shooter jump too.
    void PlaceShooter(float seconds);
    void ShowBullet(BulletBubbleType type, int colorIndex);
    /// The laser has two straight edges; all other shots show the path of a basic one.
    void ShowGuideLine(BulletBubbleType type, float angle);
    void HideGuideLine();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    void UpdateGuideLineNormal(float angle);
    void UpdateGuideLineLaser(float angle);
    void ShowDot(int index, Vector3 position);
    Vector3 ShooterOrigin() const;

    Ref<BubbleToolsControllerBase> tool;
    Ref<SpriteRenderer> shooter;
    Ref<SpriteRenderer> guideBubble;
    Ref<Transform> bumperTransform;
    Ref<SceneObject> guideDotContainer;
    std::shared_ptr<Template> guideDotTemplate;

    std::vector<Ref<SceneObject>> poolOfGuideDots;
    int numShooterMoves = 0; // only the newest animation moves the shooter
};

} // namespace vorpex
