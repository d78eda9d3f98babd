# What the program reads lies beside it, in the folder "content" of the build: links to the game's own data, the fonts it
# uses, and what is made from lists: the icon atlas and the sounds.
set(CONTENT ${CMAKE_BINARY_DIR}/content)

file(GLOB entries CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/*)
list(FILTER entries EXCLUDE REGEX "/CMakeLists.txt$")
file(MAKE_DIRECTORY ${CONTENT}/fonts ${CONTENT}/icons ${CONTENT}/sounds)
foreach(entry ${entries})
  get_filename_component(name ${entry} NAME)
  if(NOT EXISTS ${CONTENT}/${name} OR IS_SYMLINK ${CONTENT}/${name})
    file(CREATE_LINK ${entry} ${CONTENT}/${name} SYMBOLIC)
  endif()
endforeach()

foreach(font GFSDidot.otf Quicksand-Bold.ttf Quicksand-Medium.ttf wqy-microhei.ttc)
  if(NOT EXISTS ${CONTENT}/fonts/${font})
    file(GLOB_RECURSE installed /usr/share/fonts/*/${font} /usr/local/share/fonts/*/${font})
    if(installed)
      list(GET installed 0 first)
      file(COPY ${first} DESTINATION ${CONTENT}/fonts FOLLOW_SYMLINK_CHAIN)
    endif()
  endif()
endforeach()

file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/icons/*.cpp)
tool(draw_icons ${sources})
target_link_libraries(draw_icons engine)
add_custom_command(
  OUTPUT ${CONTENT}/icons/main.json
  BYPRODUCTS ${CONTENT}/icons/main.png
  COMMAND draw_icons ${CMAKE_SOURCE_DIR}/content/icons.json ${CONTENT}/icons/main
  DEPENDS ${CMAKE_BINARY_DIR}/draw_icons.used ${CMAKE_SOURCE_DIR}/content/icons.json ${CMAKE_SOURCE_DIR}/content/theme.json
  COMMENT "Drawing the icons")
add_custom_target(icons ALL DEPENDS ${CONTENT}/icons/main.json)
add_dependencies(atelier icons)

file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/sounds/*.cpp)
tool(make_sounds ${sources} ${CMAKE_SOURCE_DIR}/tools/database/CsvFile.cpp)
target_include_directories(make_sounds PRIVATE ${CMAKE_SOURCE_DIR}/tools)
target_link_libraries(make_sounds base)
set(sound_table ${CMAKE_SOURCE_DIR}/content/tables/sounds.csv)
add_custom_command(
  OUTPUT ${CONTENT}/sounds/Tick.wav
  COMMAND make_sounds ${sound_table} ${CONTENT}/sounds
  DEPENDS ${CMAKE_BINARY_DIR}/make_sounds.used ${sound_table} ${CMAKE_SOURCE_DIR}/content/tables/waltz.notes
  COMMENT "Making the sounds")
add_custom_target(sounds ALL DEPENDS ${CONTENT}/sounds/Tick.wav)
add_dependencies(atelier sounds)

# What the game's servers have to say.
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/downloads)
foreach(name messages.json polls.json faq)
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/${name} ${CMAKE_BINARY_DIR}/downloads/${name} SYMBOLIC)
endforeach()
