// What a web request is built from.
#pragma once

#include <string>
#include <vector>

namespace vorpex
{

enum class KESRESTMethod { GET, POST, PUT, DELETE, HEAD };

struct KESRESTParameter {
    enum class KESParameterType { HttpHeader, UploadData, QueryString };

    std::string name; // of a header or a query key; for a body its content type
    std::string value;
    KESParameterType type = KESParameterType::QueryString;

    static KESRESTParameter Header(std::string argName, std::string argValue)
    {
        return {std::move(argName), std::move(argValue), KESParameterType::HttpHeader};
    }
    /// Only a POST has one.
    static KESRESTParameter Body(std::string contentType, std::string text)
    {
        return {std::move(contentType), std::move(text), KESParameterType::UploadData};
    }
};

using KESRESTParameters = std::vector<KESRESTParameter>;

} // namespace vorpex
