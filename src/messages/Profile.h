#pragma once
#include <string>

#include "base/Fields.h"

// What game and server say to each other about the player.

struct SignInRequest {
  static constexpr std::string_view Action = "signin";
  std::string username, password;
  struct Fields : FieldList<&SignInRequest::username, &SignInRequest::password> {};
};
struct SignInReply {
  std::string token;  // shown with every later call
  struct Fields : FieldList<&SignInReply::token> {};
};

struct ProfilePictureRequest {
  static constexpr std::string_view Action = "actionSubmitProfilePicture";
  static constexpr bool IsPosted = true;
  std::string device_id;
  std::string image_data;  // a JPEG, as Base64 of Base64
  struct Fields : FieldList<&ProfilePictureRequest::device_id, &ProfilePictureRequest::image_data> {};
};
struct ProfilePictureReply {
  std::string success = "0";  // "1" when the picture was taken
  std::string data;           // its address
  struct Fields : FieldList<&ProfilePictureReply::success, &ProfilePictureReply::data> {};
};

struct UserNameRequest {
  static constexpr std::string_view Action = "actionUpdateUserName";
  std::string user_name, user_device_id;
  struct Fields : FieldList<&UserNameRequest::user_name, &UserNameRequest::user_device_id> {};
};
struct UserNameReply {
  std::string success = "0";  // or "1"
  struct Fields : FieldList<&UserNameReply::success> {};
};
