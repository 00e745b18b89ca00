#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{

/// The shown texts below it that fit their size to their box all take the smallest of those sizes: for the
/// labels of buttons that stand together.
class EqualTextSizes : public Component
{
protected:
    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    struct Member {
        Ref<TextLabel> label;
        float ownMaximumSize = 0;
        // What the size was last chosen for.
        std::string text; // empty while hidden
        Vector2 box;
    };
    bool NoticeChanges();

    std::vector<Member> members;
};

} // namespace vorpex
