#include "platform/FilePushMessages.h"

#include "base/Json.h"
#include "base/io/WholeFile.h"

void FilePushMessages::Subscribe(const std::string& topic, Received received) {
  const JsonText file(ReadWholeFile(file_).value_or("[]"));
  for (std::size_t i = 0; i < file.Root().Size(); ++i) {
    const JsonView sent = file.Root().At(i);
    Message message;
    std::string to;
    if (sent["Id"].Read(message.Id) && sent["Topic"].Read(to) && sent["Data"].Read(message.Data) && to == topic) received(message);
  }
}
