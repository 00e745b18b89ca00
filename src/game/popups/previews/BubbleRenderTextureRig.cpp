/*
 * Films a region of the world into a texture and can hand out a still of it. Initialize creates
 * the target, further cameras may then join it, and GetSnapshotTexture gives the current texture
 * away and moves the cameras to a new one. Rigs that aren't placed by their caller share a static
 * list, sorted by height, which keeps their regions from overlapping.
 */
#include "game/popups/previews/BubbleRenderTextureRig.h"

#include "core/containers/KESLogger.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(BubbleRenderTextureRig);

void BubbleRenderTextureRig::Initialize(Vector2 argWorldSpaceSize, int pixelWidth, int pixelHeight,
                                        Placement placement)
{
    // Checked before anything is stored, so a refused call leaves the texture null and
    // IsInitialized false.
    if (pixelWidth <= 0 || pixelHeight <= 0) {
        KESLogger::LogError(
            "[BubbleRenderTextureRig] Cannot create RenderTexture with negative or zero dimensions.");
        return;
    }
    worldSpaceSize = argWorldSpaceSize;
    renderTexture = Texture::CreateTarget(pixelWidth, pixelHeight);
    renderTextureCamera->target = renderTexture;
    // The camera's size is half the height it films: a region 7.5 units high gives 3.75.
    renderTextureCamera->size = worldSpaceSize.y / 2;
    renderTextureCamera->SetEnabled(true); // without a target it would have drawn onto the screen
    if (placement == Placement::InStack)
        PositionNewRig(*this, worldSpaceSize);
}

void BubbleRenderTextureRig::AddRenderTextureCamera(Camera& camera)
{
    additionalRenderTextureCameras.emplace_back(camera);
    // Takes the target that exists now, so Initialize has to come first.
    camera.target = renderTexture;
}

void BubbleRenderTextureRig::SetRigActive(bool isActive)
{
    // These cameras can sit on objects of their own, which switching the rig's object wouldn't
    // reach. Those destroyed meanwhile are skipped.
    for (const Ref<Camera>& camera : additionalRenderTextureCameras)
        if (camera)
            camera->Object().SetActive(isActive);
    Object().SetActive(isActive);
}

std::shared_ptr<Texture> BubbleRenderTextureRig::GetSnapshotTexture()
{
    if (!IsInitialized())
        return nullptr;
    // The caller gets the texture that there is: a new one takes no memory unless the rig films on.
    const auto snapshot =
        std::exchange(renderTexture, Texture::CreateTarget(renderTexture->Width(), renderTexture->Height()));
    // A copy, so that neither the rig's own camera nor the sorting gets into the member list.
    std::vector<Ref<Camera>> cameras = additionalRenderTextureCameras;
    cameras.push_back(renderTextureCamera);
    std::erase(cameras, nullptr);
    // Lower orders draw first and lie underneath. The sort is stable, so at equal order the added
    // cameras stay beneath the rig's own, which was pushed last.
    std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->order; });
    for (const Ref<Camera>& camera : cameras) {
        // Still draws into the old texture, which becomes the snapshot. Only then is the camera
        // moved on, so later frames can't alter the still.
        camera->Render();
        camera->target = renderTexture;
    }
    return snapshot;
}

void BubbleRenderTextureRig::PositionNewRig(BubbleRenderTextureRig& rig, Vector2 argWorldSpaceSize)
{
    auto& rigs = activeRenderTextureRigs;
    // Also removes the rig itself, so that its former place counts as free when it is positioned
    // again.
    std::erase_if(rigs, [&rig](const auto& other) { return !other || other == &rig; });
    // With rigs at 0 to 7 and 20 to 27, a height of 8 fits the gap of 13 and goes in at 7. A
    // height of 15 finds no gap and goes on top at 27.
    const auto belowGap = std::ranges::adjacent_find(rigs, [&](const auto& lower, const auto& upper) {
        return upper->worldSpaceRect.y - lower->worldSpaceRect.Max().y >= argWorldSpaceSize.y;
    });
    const auto place = belowGap == rigs.end() ? rigs.end() : std::next(belowGap);
    // Worked out before the insertion, which invalidates the iterator. The empty case is separate
    // because there is no predecessor to look at.
    const float bottom = rigs.empty() ? STACK_BOTTOM_POSITION.y : (*std::prev(place))->worldSpaceRect.Max().y;
    // Inserting at this place keeps the list sorted from the bottom up, which the gap search
    // relies on.
    rigs.emplace(place, rig);

    rig.worldSpaceRect = {STACK_BOTTOM_POSITION.x, bottom, argWorldSpaceSize.x, argWorldSpaceSize.y};
    rig.GetTransform().SetPosition({rig.worldSpaceRect.Center(), STACK_BOTTOM_POSITION.z});
}

void BubbleRenderTextureRig::RemoveRig(BubbleRenderTextureRig& rig)
{
    // A rig placed by its caller isn't in the list, in which case this merely clears out dead
    // entries.
    std::erase_if(activeRenderTextureRigs, [&rig](const auto& other) { return !other || other == &rig; });
    rig.Object().Destroy();
}

void BubbleRenderTextureRig::OnDestroyed()
{
    // The member list is emptied before the first camera goes, so it holds no camera that is being
    // destroyed.
    for (const Ref<Camera>& camera : std::exchange(additionalRenderTextureCameras, {}))
        if (camera)
            camera->Object().Destroy();
    RemoveRig(*this);
}

void BubbleRenderTextureRig::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, renderTextureCamera);
}

} // namespace vorpex
