#pragma once
#include <string>

#include "base/Fields.h"

// A file that a player attaches to a support mail.
struct SupportFileRequest {
  static constexpr std::string_view Action = "upload-cs-files";
  static constexpr bool IsPosted = true;
  std::string file_name, base64_content, support_type;
  struct Fields : FieldList<&SupportFileRequest::file_name, &SupportFileRequest::base64_content, &SupportFileRequest::support_type> {};
};
struct SupportFileReply {
  std::string success = "1";
  struct Fields : FieldList<&SupportFileReply::success> {};
};
