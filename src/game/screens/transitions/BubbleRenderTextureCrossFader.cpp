#include "game/screens/transitions/BubbleRenderTextureCrossFader.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleRenderTextureCrossFader);

static void FilmInto(RawImage& image, const BubbleRenderTextureCrossFader::Cameras& cameras, int width,
                     int height)
{
    image.texture = Texture::CreateTarget(width, height);
    image.Object().SetActive(true);
    for (const Ref<Camera>& camera : cameras) {
        camera->target = image.texture;
        camera->Object().SetActive(true);
    }
}

static void ReturnToScreen(const BubbleRenderTextureCrossFader::Cameras& cameras, bool areActive)
{
    for (const Ref<Camera>& camera : cameras) {
        camera->target = nullptr;
        camera->Object().SetActive(areActive);
    }
}

void BubbleRenderTextureCrossFader::Initialize()
{
    for (const Ref<RawImage>& image : {fadeInImage, fadeOutImage}) {
        image->color = Color::White().WithAlpha(0);
        image->Object().SetActive(false);
    }
}

TweenerPtr BubbleRenderTextureCrossFader::GetCameraCrossFadeTweener(const Cameras& argInCameras,
                                                                    const Cameras& argOutCameras,
                                                                    float argDuration, float argDelay,
                                                                    TweenEasing argEasing)
{
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(
        KESGenericTweener::Create(Listener<float>(Bind<&BubbleRenderTextureCrossFader::SetFade>(*this)),
                                  {.duration = argDuration, .easing = argEasing}));
    sequence->onSequenceStarted += Listener<>(*this, [this, argInCameras, argOutCameras] {
        const int width = argInCameras.front()->PixelWidth();
        const int height = argInCameras.front()->PixelHeight();
        FilmInto(*fadeInImage, argInCameras, width, height);
        FilmInto(*fadeOutImage, argOutCameras, width, height);
        SetFade(0);
    });
    sequence->onSequenceCleanup +=
        Listener<bool, bool>(*this, [this, argInCameras, argOutCameras](bool, bool) {
            ReturnToScreen(argInCameras, true);
            ReturnToScreen(argOutCameras, false);
            Initialize();
            ClearRenderTextures();
        });
    return std::make_shared<KESSequenceTweener>(sequence, argDelay);
}

TweenerPtr BubbleRenderTextureCrossFader::GetCameraCrossFadeTweener(Camera& argInCamera, Camera& argOutCamera,
                                                                    float argDuration, float argDelay,
                                                                    TweenEasing argEasing)
{
    return GetCameraCrossFadeTweener(Cameras{argInCamera}, Cameras{argOutCamera}, argDuration, argDelay,
                                     argEasing);
}

void BubbleRenderTextureCrossFader::SetFade(float factor)
{
    fadeInImage->color.a = Clamp01(factor);
    fadeOutImage->color.a = 1 - Clamp01(factor);
}

void BubbleRenderTextureCrossFader::ClearRenderTextures()
{
    fadeInImage->texture = fadeOutImage->texture = nullptr;
}

void BubbleRenderTextureCrossFader::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, fadeInImage, fadeOutImage);
}

} // namespace vorpex
