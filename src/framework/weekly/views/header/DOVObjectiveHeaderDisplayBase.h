// The ways to show an objective. The header holds one display for each record and shows one at a time.
#pragma once

#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBaseSO.h"
#include "platform/draw/Forward.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

// The text widget that a display hands to its record, which writes the goal's description into it.
class DOVObjectiveHeaderDescription : public Component
{
public:
    void SetText(const std::string& text);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> descriptionCentered;
};

class DOVObjectiveHeaderImage : public Component
{
public:
    /// Hides itself without a texture.
    void SetImage(std::shared_ptr<Texture> texture);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<RawImage> imageComponent;
};

// What DOVObjectiveHeaderElements needs of a display. The templates below give a separate type for
// each kind of record, so it looks them up and calls them through this interface.
class DOVIObjectiveHeader
{
public:
    virtual ~DOVIObjectiveHeader() = default;
    // Called after the display has been switched on, and followed by the achieved state.
    virtual void ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal) = 0;
    virtual void UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& goal) = 0;
    virtual void SetObjectiveDisplayAchievedState(bool isAchieved) = 0;
    // Compared by address with the record that a goal names, so an equal copy of the record
    // wouldn't match.
    virtual const DOVObjectiveHeaderDisplayBaseSO* GetHeaderDisplaySO() const = 0;
    virtual void SetActive(bool isActive) = 0;
};

/// Shows the description. `TSO` is the kind of its record.
template <class TSO> class DOVObjectiveHeaderDisplayBase : public Component, public DOVIObjectiveHeader
{
public:
    void ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal) override
    {
        // The record writes the text, so another wording needs a new record class but no new
        // display.
        objectiveHeaderDisplaySO->SetText(*objectiveDescription, goal);
    }
    // Empty, since a plain description has no progress. ObjectiveDisplayWithProgress overrides it.
    void UpdateObjectiveProgressDisplay(const DOVObjectiveGoal&) override {}
    // None of the templates in this header overrides it, so for them the achieved state changes
    // nothing.
    void SetObjectiveDisplayAchievedState(bool) override {}
    const DOVObjectiveHeaderDisplayBaseSO* GetHeaderDisplaySO() const final
    {
        return objectiveHeaderDisplaySO.get();
    }
    void SetActive(bool isActive) final { Object().SetActive(isActive); }
    void Describe(FieldVisitor& fields) override
    {
        VORPEX_REQUIRED_FIELDS(fields, objectiveDescription, objectiveHeaderDisplaySO);
    }

protected:
    Ref<DOVObjectiveHeaderDescription> objectiveDescription;
    // Typed as TSO and not as the base record, because the templates below call SetImage and
    // UpdateObjectiveProgressDisplay on it, which the base record doesn't have.
    std::shared_ptr<TSO> objectiveHeaderDisplaySO;
};

/// Adds the goal's picture.
template <class TSO> class DOVObjectiveHeaderDisplayImageBase : public DOVObjectiveHeaderDisplayBase<TSO>
{
public:
    void ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal) override
    {
        DOVObjectiveHeaderDisplayBase<TSO>::ConfigureObjectiveDisplay(goal);
        // `this->` is needed because the member belongs to a base that depends on TSO, where a
        // bare name isn't looked up. The image may be null; the record checks for that.
        this->objectiveHeaderDisplaySO->SetImage(objectiveImage.Get(), goal);
    }
    void Describe(FieldVisitor& fields) override
    {
        DOVObjectiveHeaderDisplayBase<TSO>::Describe(fields);
        // Optional, unlike the description: without an image the display still shows its text.
        VORPEX_FIELDS(fields, objectiveImage);
    }

protected:
    Ref<DOVObjectiveHeaderImage> objectiveImage;
};

/// Adds a count or a time to either.
template <class Display> class ObjectiveDisplayWithProgress : public Display
{
public:
    // The only place that writes the label. ConfigureObjectiveDisplay doesn't touch it, so after a
    // new goal the old progress stays until this is called.
    void UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& goal) override
    {
        // The record decides between a count and a time. A DOVObjectiveHeaderDisplayTimeSO is also
        // a DOVObjectiveHeaderDisplayStatSO, so one display serves both.
        this->objectiveHeaderDisplaySO->UpdateObjectiveProgressDisplay(*objectiveProgressLabel, goal);
    }
    void Describe(FieldVisitor& fields) override
    {
        // Without this call the description, the record and any image of the wrapped display would
        // be left out of the fields.
        Display::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, objectiveProgressLabel);
    }

protected:
    Ref<TextLabel> objectiveProgressLabel;
};

using DOVObjectiveHeaderDisplayDescription = DOVObjectiveHeaderDisplayBase<DOVObjectiveHeaderDisplayBaseSO>;
using DOVObjectiveHeaderDisplayImage = DOVObjectiveHeaderDisplayImageBase<DOVObjectiveHeaderDisplayImageSO>;
using DOVObjectiveHeaderDisplayStat =
    ObjectiveDisplayWithProgress<DOVObjectiveHeaderDisplayBase<DOVObjectiveHeaderDisplayStatSO>>;
using DOVObjectiveHeaderDisplayImageStat =
    ObjectiveDisplayWithProgress<DOVObjectiveHeaderDisplayImageBase<DOVObjectiveHeaderDisplayImageStatSO>>;

} // namespace vorpex
