/*
 * Shows a live scene object inside the interface by drawing it into a texture. Init puts the
 * object into an inactive rig and hides the placeholder; OnFrame then waits until the placeholder
 * has a size on screen, starts the rig and hands its texture to the visible image. After that,
 * enabling, disabling and destroying the component switch or destroy the rig.
 */
#include "game/popups/previews/BubbleUISpaceBubbleViewRenderer.h"

#include "game/popups/previews/BubbleRenderTextureRig.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleUISpaceBubbleViewRenderer);

void BubbleUISpaceBubbleViewRenderer::Init(SceneObject& objectToRender)
{
    InitializeRenderTextureRig(objectToRender);
    previewImage->SetEnabled(false);
}

bool BubbleUISpaceBubbleViewRenderer::IsInitialized() const
{
    return renderTextureRig && renderTextureRig->IsInitialized();
}

void BubbleUISpaceBubbleViewRenderer::InitializeRenderTextureRig(SceneObject& objectToRender)
{
    DestroyRig();
    // With the default bounds of 0.4 the anchors run from -0.2 to 1.2, so the image is 1.4 times
    // its parent in each direction. OnFrame passes the same 1.4 to the rig; the two must agree, or
    // the bubble no longer fits the placeholder.
    bubbleRenderImage->GetRectTransform().SetAnchors(-extendedBounds / 2, Vector2{1, 1} + extendedBounds / 2);
    // Transparent until OnFrame has a texture to show.
    bubbleRenderImage->color = {1, 1, 1, 0};
    // The rig waits below this object: a renderer that never becomes active gets no OnDestroyed.
    SceneObject& rig = renderTextureRigPrefab->Instantiate(&Object(), Template::Start::Inactive);
    renderTextureRig = rig.GetComponent<BubbleRenderTextureRig>();
    objectToRender.SetParent(&rig, SceneObject::Pose::KeepLocal);
    objectToRender.GetTransform().SetLocalPosition({});
}

void BubbleUISpaceBubbleViewRenderer::OnFrame(float)
{
    if (!renderTextureRig || IsInitialized())
        return;
    const Camera& camera = *Canvas::Of(Object())->SeenBy();
    // Twice the size on screen: a placeholder of 100 by 80 pixels asks for a texture of 200 by
    // 160.
    const Vector2 pixels = ScreenRectOf(previewImage->GetRectTransform(), camera).Size() * 2;
    if (pixels.x < 1 || pixels.y < 1)
        return;
    // From here on the rig is no longer a child of this object, so DestroyRig has to remove it.
    renderTextureRig->Object().SetParent(nullptr, SceneObject::Pose::KeepLocal);
    renderTextureRig->Initialize(Vector2{1, 1} + extendedBounds, static_cast<int>(pixels.x),
                                 static_cast<int>(pixels.y), BubbleRenderTextureRig::Placement::InStack);
    // OnEnabled may have run before the rig was initialized, when SetRigActive does nothing, so
    // the rig is switched on here.
    SetRigActive(true);
    bubbleRenderImage->texture = renderTextureRig->RenderTexture();
    bubbleRenderImage->color = Color::White();
}

void BubbleUISpaceBubbleViewRenderer::SetRigActive(bool isActive)
{
    if (IsInitialized())
        renderTextureRig->SetRigActive(isActive);
}

void BubbleUISpaceBubbleViewRenderer::DestroyRig()
{
    if (renderTextureRig)
        renderTextureRig->Object().Destroy();
}

void BubbleUISpaceBubbleViewRenderer::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, bubbleRenderImage, previewImage, renderTextureRigPrefab);
    VORPEX_FIELDS(fields, extendedBounds);
}

} // namespace vorpex
