#pragma once

#include "framework/customization/views/avatars/DOVCarouselScroller.h"
#include "platform/draw/Forward.h"

namespace vorpex
{

/// One picture of the avatar selector's carousel.
class DOVAvatarSelectorCell : public DOVCarouselScrollerCellView
{
public:
    void SetImage(const std::shared_ptr<Sprite>& sprite);
    void SetScale(float scale);
    void SetAlpha(float alpha);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> avatarImage;
    Ref<Graphic> cellBgImage; // holds what is scaled
    Ref<CanvasGroup> canvasGroup;
};

} // namespace vorpex
