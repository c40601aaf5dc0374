// The percent escapes of URLs.
#pragma once
#include <string>
#include <string_view>

namespace engine {

// "%2F" becomes "/". A percent sign that begins no escape stays.
std::string UnescapeUrl(std::string_view text);
// The same for a value of a query or a form, where "+" is a blank.
std::string UrlDecode(std::string_view text);

}
