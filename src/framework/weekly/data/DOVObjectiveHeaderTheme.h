#pragma once

#include "framework/weekly/data/BundledPicture.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// The pictures on both sides of the objective in the header.
class DOVObjectiveHeaderTheme : public DataAsset
{
public:
    std::shared_ptr<Sprite> headerDecorationLeft() const { return left.Get(); }
    std::shared_ptr<Sprite> headerDecorationRight() const { return right.Get(); }

    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, left, right); }

private:
    BundledPicture<Sprite> left;
    BundledPicture<Sprite> right;
};

} // namespace vorpex
