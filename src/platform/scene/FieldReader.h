// Fills described fields from JSON, as people write it in files under assets/.
#pragma once

#include "platform/base/Json.h"
#include "platform/scene/Describe.h"

#include <functional>
#include <string>
#include <vector>

namespace vorpex
{

/// Absent fields keep their values. Short forms:
///   colours     "#FFD65A", "#FFD65A80", "white", "black", "clear", or [r, g, b, a] from 0 to 1
///   Vector2     [x, y], or one number for both
///   Vector3     [x, y], [x, y, z], or one number for a scale
///   Rect        [x, y, width, height]
///   texts       "a text"; a JSON object or list in place is kept as its text
///   references  the path of an object; see TemplateReader
///   assets      their path; a designers' record may also stand in place as { "type": …, … }
/// Each mistake is reported with its place, and the rest is still read.
class FieldReader : public FieldVisitor
{
public:
    using Report = std::function<void(const std::string& place, const std::string& problem)>;
    enum class UnknownFields { Report, Ignore };

    FieldReader(const Json& source, std::string argPlace, Report argReport,
                UnknownFields argUnknownFields = UnknownFields::Report);

    /// `knownMembers` are JSON members that the caller reads itself; they aren't reported as unknown.
    template <class T> void Read(T& described, std::initializer_list<std::string_view> knownMembers = {})
    {
        levels.front().used.assign(knownMembers.begin(), knownMembers.end());
        described.Describe(*this);
        ReportUnused();
    }

protected:
    bool EnterField(std::string_view name) override;
    void LeaveField() override;
    void EnterItem(std::size_t index) override;
    std::size_t List(std::size_t size) override;
    void Value(bool& value) override;
    void Value(std::int64_t& value) override;
    void Value(float& value) override;
    void Value(double& value) override;
    void Value(std::string& value) override;
    void Value(Vector2& value) override;
    void Value(Vector3& value) override;
    void Value(Color& value) override;
    void Value(Rect& value) override;
    void RefuseNumber() override { Complain("is too large or too small a number"); }
    void EnumValue(std::int64_t& value, std::span<const EnumName> names) override;
    void Reference(ReferenceSlot& slot) override;
    void AssetValue(AssetSlot& slot) override;
    Purpose WhyItVisits() const override { return Purpose::Read; }
    void ReportMistake(const std::string& mistake) override { Complain(mistake); }

    /// Resolves an object path. Returns null and sets `problem` when there is no such object.
    virtual SceneObject* FindObject(const std::string& path, std::string& problem);
    void Complain(const std::string& problem) const;

private:
    struct Level {
        const Json* json;
        std::string name; // ".color" or "[2]"
        std::vector<std::string_view> used;
        bool isRecord = false; // its fields were asked for
    };
    const Json& Here() const { return *levels.back().json; }
    std::string Place() const; // "templates/Shop.json: Shop, ShopView.prices[2]"
    /// The numbers of a list of allowed length.
    std::vector<float> Numbers(std::size_t fewest, std::size_t most, const char* wanted);
    void ReportUnused() const;

    std::vector<Level> levels;
    std::string place;
    Report report;
    UnknownFields unknownFields;
};

std::optional<Color> ParseColor(std::string_view text);

} // namespace vorpex
