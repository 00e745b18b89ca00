// The looks of a view for one kind of screen.
#pragma once

#include "core/ui/KESLayout.h"
#include "core/ui/KESPresentationParams.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{

class KESIMultiLayoutElement
{
public:
    virtual ~KESIMultiLayoutElement() = default;
    /// The screens that it is made for.
    virtual const KESLayout& layoutType() const = 0;
};

class KESIMultiLayoutElementFull : public KESIMultiLayoutElement
{
public:
    virtual Transform* GetPresentationTarget() = 0;
    virtual std::shared_ptr<KESPresentationParams> GetPresentationParams() = 0;
    virtual bool isCovering() const = 0;
    /// Whether the controller fills only the safe area, not the whole screen.
    virtual bool constrainToSafeArea() const = 0;
};

class KESMultiLayoutElementBase : public Component, public KESIMultiLayoutElementFull
{
public:
    const KESLayout& layoutType() const override { return _layoutType; }
    Transform* GetPresentationTarget() override { return presentationTarget.Get(); }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override { return presentationParams; }
    bool isCovering() const override { return _isCovering; }
    bool constrainToSafeArea() const override { return _constrainToSafeArea; }

    /// Jumps to the end of the show animation.
    void ForceElementsToPresented();
    void Describe(FieldVisitor& fields) override;

private:
    KESLayout _layoutType;
    Ref<Transform> presentationTarget;
    std::shared_ptr<KESPresentationParams> presentationParams;
    bool _isCovering = false;
    bool _constrainToSafeArea = false;
};

} // namespace vorpex
