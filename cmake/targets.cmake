# Makes libraries and programs from folders. New files are found by themselves.

function(set_up target)
  target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  # Of outside libraries only the folders, not the definitions: those would rule out the precompiled header.
  target_include_directories(${target} SYSTEM PRIVATE ${GAME_INCLUDE_DIRS})
  target_precompile_headers(${target} REUSE_FROM std)
  set_target_properties(${target} PROPERTIES LINK_DEPENDS_NO_SHARED ON)
endfunction()

# find_sources(result folder [EXCEPT folder or file…])
function(find_sources result folder)
  cmake_parse_arguments(PARSE_ARGV 2 arg "" "" EXCEPT)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
  foreach(other IN LISTS arg_EXCEPT)
    list(FILTER files EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/${other}(/|$)")
  endforeach()
  set(${result} ${files} PARENT_SCOPE)
endfunction()

# The files of a folder compile together, about twelve at a time: most of the work is the headers that they share. What
# somebody works on compiles alone, with its neighbours, so that a change doesn't wait for theirs; scripts/setup.sh lists
# it in `alone.txt`. Two files of a folder may have no local name in common, which scripts/check_names.py sees to.
set(alone_list ${CMAKE_BINARY_DIR}/alone.txt)
if(EXISTS ${alone_list})
  file(STRINGS ${alone_list} alone)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${alone_list})
endif()
function(join_files result)
  foreach(file IN LISTS ARGN)
    cmake_path(GET file PARENT_PATH folder)
    list(APPEND files_of_${folder} ${file})
  endforeach()
  foreach(file IN LISTS ARGN)
    cmake_path(GET file PARENT_PATH folder)
    cmake_path(GET file FILENAME name)
    list(LENGTH files_of_${folder} count)
    string(MD5 hash ${name}) # so that a new file moves no other one
    string(SUBSTRING ${hash} 0 6 hash)
    math(EXPR number "0x${hash} % ((${count} + 11) / 12)")
    list(APPEND batches ${folder}/${number})
    list(APPEND files_of_${folder}/${number} ${file})
  endforeach()
  list(REMOVE_DUPLICATES batches)
  foreach(batch IN LISTS batches)
    set(files ${files_of_${batch}})
    set(is_joined TRUE)
    set(text "")
    foreach(file IN LISTS files)
      cmake_path(RELATIVE_PATH file BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE path)
      string(APPEND text "#include \"${path}\"\n")
      if(path IN_LIST alone)
        set(is_joined FALSE)
      endif()
    endforeach()
    list(LENGTH files count)
    if(is_joined AND count GREATER 1)
      cmake_path(RELATIVE_PATH batch BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
      set(files ${CMAKE_BINARY_DIR}/joined/${batch}.cpp)
      file(CONFIGURE OUTPUT ${files} CONTENT "${text}" @ONLY)
    endif()
    list(APPEND sources ${files})
  endforeach()
  set(${result} ${sources} PARENT_SCOPE)
endfunction()

function(add_shared name)
  find_sources(files ${ARGN})
  join_files(files ${files})
  add_library(${name} SHARED ${files})
  set_up(${name})
endfunction()

function(add_program name file library)
  add_executable(${name} ${file})
  set_up(${name})
  target_link_libraries(${name} PRIVATE ${library})
endfunction()

# Packs content/ whenever it or the code that it names has changed; the packer knows what it need not pack again.
function(add_content)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/*)
  set(stamp ${CMAKE_BINARY_DIR}/content.stamp)
  add_custom_command(OUTPUT ${stamp}
    COMMAND packer content ${CMAKE_BINARY_DIR}/content && ${CMAKE_COMMAND} -E touch ${stamp}
    DEPENDS packer packing tools island engine ${files}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Packing content")
  add_custom_target(content ALL DEPENDS ${stamp})
endfunction()

# cmake --install build --prefix FOLDER: all that the players' game needs, and nothing that is for its makers. It runs
# from wherever that folder lies.
function(install_for_players program)
  install(CODE "set(CMAKE_INSTALL_DO_STRIP TRUE)")
  set_target_properties(${program} ${ARGN} PROPERTIES INSTALL_RPATH "$ORIGIN")
  install(TARGETS ${program} ${ARGN} RUNTIME DESTINATION . LIBRARY DESTINATION .)
  add_dependencies(${program} content) # whoever makes the game has all of it
  set(content ${CMAKE_BINARY_DIR}/content)
  install(FILES ${content}/resources.pack DESTINATION content)
  install(DIRECTORY ${content}/shipped ${content}/bundles DESTINATION content PATTERN tools EXCLUDE)

  # Of the letters, and of the instruments that the music was made with.
  install(FILES ${CMAKE_SOURCE_DIR}/content/resources/fonts/licence.txt DESTINATION licences RENAME fonts.txt)
  file(STRINGS ${CMAKE_SOURCE_DIR}/scripts/packages.txt packages REGEX "^fonts-|soundfont")
  foreach(package IN LISTS packages)
    set(licence /usr/share/doc/${package}/copyright)
    install(FILES ${licence} DESTINATION licences RENAME ${package}.txt OPTIONAL)
    install(CODE "if(NOT EXISTS ${licence})
        message(WARNING \"There is no ${licence}. Put the licence of ${package} beside the game by hand.\")
      endif()")
  endforeach()
endfunction()

# Programs that take over 20 seconds run in so many parts, side by side.
set(parts_of_test_app 6)
set(parts_of_test_app_focus 3)
set(parts_of_test_app_scenes 2)
set(parts_of_test_data_sync 2)
set(parts_of_test_goods_billing 3)
set(parts_of_test_lobby_start 3)
set(parts_of_test_lobby_life 4)
set(parts_of_test_lobby_panels 2)
set(parts_of_test_lobby 6)
set(parts_of_test_tools_life 6)
set(parts_of_test_packer 3)
set(parts_of_test_presentation_boosts 2)
set(parts_of_test_presentation_hints 2)
set(parts_of_test_presentation_scenarios 2)
set(parts_of_test_shop_social 2)
set(parts_of_test_shop_special 5)
set(parts_of_test_quests 4)
set(parts_of_test_tools_debug 6)

# tests/engine/base/*.cpp becomes the program test_engine_base. tests/support/ serves them all.
function(add_tests)
  add_test(NAME includes COMMAND scripts/check_includes.py WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_test(NAME names COMMAND scripts/check_names.py WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_test(NAME format COMMAND scripts/format --check WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_test(NAME openings COMMAND tests/openings_test.py WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_test(NAME setup COMMAND tests/setup_test.py WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})

  find_sources(support tests/support)
  add_library(test_support STATIC ${support})
  set_up(test_support)
  find_sources(files tests EXCEPT tests/support)
  list(TRANSFORM files REPLACE "/[^/]*$" "" OUTPUT_VARIABLE folders)
  list(REMOVE_DUPLICATES folders)
  foreach(folder IN LISTS folders)
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_SOURCE_DIR}/tests OUTPUT_VARIABLE path)
    if(path MATCHES "^engine") # built without the game above it
      set(tested engine)
    elseif(path MATCHES "^packer")
      set(tested packing)
    else()
      set(tested tools)
    endif()
    string(REPLACE "/" "_" name test_${path})
    file(GLOB files CONFIGURE_DEPENDS ${folder}/*.cpp)
    join_files(files ${files})
    add_executable(${name} ${files})
    set_up(${name})
    target_link_libraries(${name} PRIVATE test_support ${tested} GTest::gtest GTest::gtest_main)
    if(tested STREQUAL tools) # which may load what ships
      add_dependencies(${name} content)
    endif()
    if(parts_of_${name})
      foreach(part RANGE 1 ${parts_of_${name}})
        math(EXPR index "${part} - 1")
        add_test(NAME ${name}.${part} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name}.${part} PROPERTIES ENVIRONMENT
          "GTEST_TOTAL_SHARDS=${parts_of_${name}};GTEST_SHARD_INDEX=${index}")
      endforeach()
    else()
      add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    endif()
  endforeach()
endfunction()

# Runs the whole game without a window. It fails on whatever the game logs as an error, and on a text that is missing. The
# machine's language and its time of day, which decide what people say and do, are the same everywhere.
function(add_play_through name)
  add_play_test(${name} game ${ARGN})
endfunction()
function(add_play_test name)
  add_custom_target(${name} DEPENDS game content) # so that ./test can build it by its name
  add_test(NAME ${name} COMMAND ${ARGN} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(${name} PROPERTIES FAIL_REGULAR_EXPRESSION "error: |assert: |exception: |there is no text "
    ENVIRONMENT "LC_ALL=C;TZ=UTC")
endfunction()

# The description of the game server, the server and the game, each against the others.
function(add_server_test)
  add_custom_target(test_server DEPENDS game content)
  add_custom_target(test_server_editor DEPENDS leveltext)
  add_test(NAME test_server COMMAND tests/server_test.py $<TARGET_FILE:game> WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_test(NAME test_server_editor COMMAND tests/editor_server_test.py $<TARGET_FILE:leveltext>
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endfunction()

# compile_commands.json names the joined files; editors ask for each source file.
function(add_editor_commands program)
  set(commands ${CMAKE_BINARY_DIR}/compile_commands.json)
  set(stamp ${CMAKE_BINARY_DIR}/editor_commands.stamp)
  add_custom_command(OUTPUT ${stamp} DEPENDS ${commands}
    COMMAND ${CMAKE_SOURCE_DIR}/scripts/editor_commands.py ${commands}
    COMMAND ${CMAKE_COMMAND} -E touch ${stamp})
  add_custom_target(editor_commands DEPENDS ${stamp})
  add_dependencies(${program} editor_commands)
endfunction()

function(add_benchmarks)
  find_sources(files benchmarks)
  join_files(files ${files})
  add_executable(benchmarks ${files}) # always built, so that none goes stale
  set_up(benchmarks)
  target_link_libraries(benchmarks PRIVATE test_support tools GTest::gtest benchmark::benchmark)
endfunction()
