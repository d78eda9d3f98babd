#pragma once
#include <string>
#include <string_view>

// Parts of a text between marks, and names in the two ways that code and tables write them.
namespace StringExtension {

// From the first a to the last b, with or without them; empty when either is missing. A b before the a throws.
std::string Between(std::string_view value, std::string_view a, std::string_view b, bool included = false);
std::string Before(std::string_view value, std::string_view a);  // the first a
std::string After(std::string_view value, std::string_view a);   // the last a

std::string ToSnakeCase(std::string_view value);  // "ProductType" to "product_type", "ABC" to "a_b_c"
std::string ToCamelCase(std::string_view value);  // "product_type" to "ProductType"

}  // namespace StringExtension
