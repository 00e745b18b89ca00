#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/controls/Button.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// The two ways to try a level (the template "tools/TryOut"). Both tell the status line how it went.
class TryOutBar : public Component
{
public:
    /// From now on the buttons play and upload this board of the tool.
    void Connect(Component& tool, BubbleBoard& board);

    // The bucket's number, which all tools share.
    void LoadData();
    void SaveData() const;

    void Describe(FieldVisitor& fields) override;

private:
    void Play(const BubbleBoard& board) const;
    /// First gives a level without a shot limit 50 shots.
    void Upload(BubbleBoard& board) const;
    /// -1 when the field holds no number.
    int Bucket() const;

    Ref<Button> playButton;
    Ref<Button> uploadToBucketButton;
    Ref<InputField> uploadToBucketInput;
};

} // namespace vorpex
