// One list of designer-set fields per component or record serves loading, copying and checking.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/FieldList.h"
#include "platform/base/Geometry.h"
#include "platform/base/Referable.h"
#include "platform/scene/Asset.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace vorpex
{

class SceneObject;
class Component;

/// A reference field, seen without its type.
class ReferenceSlot
{
public:
    virtual ~ReferenceSlot() = default;
    /// What the field points at: a component, or an object itself; both null when empty.
    virtual Component* TargetComponent() const = 0;
    virtual SceneObject* TargetObject() const = 0;
    /// Points the field at this object or at its component of the wanted type; false when it has none.
    virtual bool PointAt(SceneObject* object) = 0;
    virtual bool PointAt(Component& component) = 0;
    virtual const std::type_info& WantedType() const = 0;
};

/// An asset field, seen without its type.
class AssetSlot
{
public:
    virtual ~AssetSlot() = default;
    virtual std::shared_ptr<Asset> Get() const = 0;
    /// False, and an empty field, when the asset is of another type than the field.
    virtual bool Set(std::shared_ptr<Asset> asset) = 0;
    virtual std::type_index Family() const = 0;
    virtual const std::type_info& WantedType() const = 0;
};

/// Walks the fields that a `void Describe(FieldVisitor& fields)` lists:
///     VORPEX_FIELDS(fields, dotSpacing, dotColor); // in files under their own names
///     fields("size", sizeInPixels);                // under another name
///     VORPEX_REQUIRED_FIELDS(fields, dotPicture);  // a file that leaves it empty is reported
/// Fields may be numbers, bools, texts, named enums, vectors, colours, rectangles, references to objects,
/// components or their interfaces (`Ref<T>`), assets (`std::shared_ptr<T>`), records with a Describe of
/// their own, and vectors or arrays of all these.
///
/// Such a record may have two functions more, as a DataAsset does: `OnLoaded` computes what follows from the
/// fields once they are filled, and `FindMistakes` tells what is wrong with them in a file. A class that is
/// one list in files returns it from `AsList`, and needs no Describe.
class FieldVisitor
{
public:
    virtual ~FieldVisitor() = default;

    template <class T> void operator()(std::string_view name, T& field)
    {
        if (!EnterField(name))
            return;
        Visit(field);
        LeaveField();
    }
    /// A reference, asset, text or list that must not be empty. In a list or record that goes for all of it.
    template <class T> void Required(std::string_view name, T& field)
    {
        if (!EnterField(name))
            return;
        MarkRequired();
        Visit(field);
        LeaveField();
    }

protected:
    /// False leaves the field as it is.
    virtual bool EnterField(std::string_view name) = 0;
    virtual void LeaveField() = 0;
    /// The field just entered is a required one. Only RequiredFieldCheck cares.
    virtual void MarkRequired() {}
    virtual void Value(bool& value) = 0;
    virtual void Value(std::int64_t& value) = 0;
    virtual void Value(float& value) = 0;
    virtual void Value(double& value) = 0;
    virtual void Value(std::string& value) = 0;
    virtual void Value(Vector2& value) = 0;
    virtual void Value(Vector3& value) = 0;
    virtual void Value(Color& value) = 0;
    virtual void Value(Rect& value) = 0;
    /// Called when an integer is out of its field's range; the field keeps its value.
    virtual void RefuseNumber() {}
    virtual void EnumValue(std::int64_t& value, std::span<const EnumName> names) = 0;
    virtual void Reference(ReferenceSlot& slot) = 0;
    virtual void AssetValue(AssetSlot& slot) = 0;
    /// Takes the present size, answers the wanted one; the items follow, each between EnterItem and
    /// LeaveField.
    virtual std::size_t List(std::size_t size) = 0;
    virtual void EnterItem(std::size_t index) = 0;
    enum class Purpose { Look, Copy, Read };
    virtual Purpose WhyItVisits() const { return Purpose::Look; }
    virtual void ReportMistake(const std::string&) {}

private:
    template <class T> void Visit(T& field);
    template <class T> void Visit(Ref<T>& field);
    template <class T> void Visit(std::shared_ptr<T>& field);
    template <class T> void Visit(std::vector<T>& field);
    template <class T, std::size_t Size> void Visit(std::array<T, Size>& field);
};

} // namespace vorpex

#include "platform/scene/DescribeTemplates.h"
