#include "core/preferences/PathInfo.h"

#include <algorithm>

#include "base/NameOf.h"

namespace Tovani::Data {

PathInfo::PathInfo(const std::string& path) : FullPath(path) {
  const std::size_t name = path.find_last_of("/\\") + 1;  // 0 without a separator
  FileNameWithExt = path.substr(name);
  FileNameNoExt = FileNameWithExt.substr(0, FileNameWithExt.find('.'));
  Directory = path.substr(0, name);
  Extension = FileNameWithExt.substr(FileNameWithExt.rfind('.') + 1);
  std::ranges::transform(Extension, Extension.begin(), names::ToLower);
  Type = FileNameWithExt.find('.') == std::string::npos ? PathType::Directory : PathType::File;
}

}  // namespace Tovani::Data
