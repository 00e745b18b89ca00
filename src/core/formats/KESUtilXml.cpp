/*
 * Builds a tree of elements from a text with the expat parser. Expat calls Start, Text and End as
 * it reads; they share a TreeBuilder, whose list of open elements tells where the next child or
 * text belongs. A refusal stores its reason and stops the parser, and LoadDocumentFromXmlString
 * turns that or expat's own error into an XmlError.
 */
#include "core/formats/KESUtilXml.h"

#include "platform/base/Format.h"

#include <algorithm>
#include <expat.h>
#include <memory>

#if XML_MAJOR_VERSION == 2 && XML_MINOR_VERSION < 9 // Debian 12's
#define XML_GetCurrentLineNumber64 XML_GetCurrentLineNumber
#endif

namespace vorpex::KESUtil
{
namespace
{

constexpr char NAME_SPACE_SEPARATOR = '\n'; // no address holds one
// Level 200 is accepted and level 201 refused, since the open list also holds the document.
// Destroying a tree recurses, so unlimited depth could exhaust the stack.
constexpr std::size_t MAX_ELEMENT_DEPTH = 200;

struct TreeBuilder {
    XML_Parser parser;
    XmlElement document; // its only child is the root
    std::vector<XmlElement*> open{&document};
    const char* refusal = nullptr;

    void Refuse(const char* reason)
    {
        refusal = reason;
        // XML_FALSE ends the parsing for good, and XML_Parse then fails. Expat may still report
        // the end of an empty element; as Start refuses only with more than 200 entries open, the
        // pop in End does not empty the list.
        XML_StopParser(parser, XML_FALSE);
    }

    static void Start(void* data, const char* name, const char** attributes)
    {
        auto& builder = *static_cast<TreeBuilder*>(data);
        if (builder.open.size() > MAX_ELEMENT_DEPTH)
            return builder.Refuse("elements are nested too deeply");
        XmlElement element;
        const std::string_view fullName = name;
        // Expat puts the separator between namespace and name. Without one, npos + 1 below wraps
        // to 0 and substr takes everything.
        const std::size_t separator = fullName.find(NAME_SPACE_SEPARATOR);
        if (separator != std::string_view::npos)
            element.nameSpace = fullName.substr(0, separator);
        element.name = fullName.substr(separator + 1); // the whole name without a separator
        for (; *attributes; attributes += 2)
            element.attributes.emplace_back(attributes[0], attributes[1]);
        // Only the last element of a level is ever open, so growing the list moves none that is.
        auto& siblings = builder.open.back()->children;
        siblings.push_back(std::move(element));
        builder.open.push_back(&siblings.back());
    }
    static void End(void* data, const char*) { static_cast<TreeBuilder*>(data)->open.pop_back(); }
    static void Text(void* data, const char* text, int length)
    {
        // Expat may deliver one text in pieces, hence the append. Pieces around a child are joined
        // as well: "a", a child, "c" gives "ac".
        static_cast<TreeBuilder*>(data)->open.back()->text.append(text, static_cast<std::size_t>(length));
    }
    static void Entity(void* data, const char*, int, const char*, int, const char*, const char*, const char*,
                       const char*)
    {
        static_cast<TreeBuilder*>(data)->Refuse("the document declares entities");
    }
};

} // namespace

const XmlElement* XmlElement::FindChild(std::string_view childName) const
{
    const auto child = std::ranges::find_if(children, [&](const XmlElement& element) {
        return element.name == childName && element.nameSpace == nameSpace;
    });
    return child == children.end() ? nullptr : &*child;
}

const std::string* XmlElement::FindAttribute(std::string_view attributeName) const
{
    // Names are kept as expat gives them, so a prefixed attribute must be asked for with its
    // namespace and the separator in front.
    const auto attribute =
        std::ranges::find(attributes, attributeName, &std::pair<std::string, std::string>::first);
    return attribute == attributes.end() ? nullptr : &attribute->second;
}

XmlElement LoadDocumentFromXmlString(std::string_view xmlString)
{
    const std::unique_ptr<XML_ParserStruct, void (*)(XML_Parser)> parser(
        XML_ParserCreateNS(nullptr, NAME_SPACE_SEPARATOR), XML_ParserFree);
    TreeBuilder builder{parser.get()};
    XML_SetUserData(parser.get(), &builder);
    XML_SetElementHandler(parser.get(), TreeBuilder::Start, TreeBuilder::End);
    XML_SetCharacterDataHandler(parser.get(), TreeBuilder::Text);
    XML_SetEntityDeclHandler(parser.get(), TreeBuilder::Entity);
    if (!std::in_range<int>(xmlString.size()))
        throw XmlError("Broken XML: the text is too long");
    // XML_TRUE marks the end of the text, so an element left open is an error.
    if (XML_Parse(parser.get(), xmlString.data(), static_cast<int>(xmlString.size()), XML_TRUE) !=
        XML_STATUS_OK)
        throw XmlError(
            Format("Broken XML: line {0}: {1}", XML_GetCurrentLineNumber64(parser.get()),
                   builder.refusal ? builder.refusal : XML_ErrorString(XML_GetErrorCode(parser.get()))));
    // A successful parse has found a root, so the list is not empty.
    return std::move(builder.document.children.front());
}

} // namespace vorpex::KESUtil
