// Small XML documents as trees.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vorpex::KESUtil
{

struct XmlError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct XmlElement {
    std::string nameSpace; // its address
    std::string name;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<XmlElement> children;
    std::string text;

    /// The first child of that name in the same namespace, or null.
    const XmlElement* FindChild(std::string_view childName) const;
    const std::string* FindAttribute(std::string_view attributeName) const;
};

/// The root element. Throws XmlError with the line. Nothing outside the text is read, and documents that
/// declare entities of their own are refused: those could grow without limit.
XmlElement LoadDocumentFromXmlString(std::string_view xmlString);

} // namespace vorpex::KESUtil
