#pragma once

#include <compare>
#include <functional>
#include <string>
#include <utility>

namespace vorpex
{

/// Base of enumerations whose members are objects.
class KESEnumeration
{
public:
    virtual ~KESEnumeration() = default;
    int id() const { return _id; }
    const std::string& name() const { return _name; }

    std::string ToString() const { return _name; }
    /// Members are equal by number and name, and ordered by number alone.
    bool operator==(const KESEnumeration& other) const { return _id == other._id && _name == other._name; }
    std::weak_ordering CompareTo(const KESEnumeration& other) const { return _id <=> other._id; }
    std::size_t GetHashCode() const
    {
        return std::hash<std::string>()(_name) ^ static_cast<std::size_t>(_id);
    }

protected:
    KESEnumeration(int id, std::string name) : _id(id), _name(std::move(name)) {}

private:
    int _id;
    std::string _name;
};

} // namespace vorpex
