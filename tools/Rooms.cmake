# How the folders of the tree become libraries, programs and tests. New source files are found by themselves.

add_library(compile_options INTERFACE)
target_compile_options(compile_options INTERFACE -Wall -Wextra -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual
                                                 -Wno-missing-field-initializers -Werror)
target_include_directories(compile_options INTERFACE ${PROJECT_SOURCE_DIR})
target_link_options(compile_options INTERFACE -fuse-ld=gold) # takes half the time of the usual one
target_compile_definitions(compile_options INTERFACE GLM_FORCE_LEFT_HANDED GLM_ENABLE_EXPERIMENTAL)
if(LECTOVA_SANITIZE)
  target_compile_options(compile_options INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined
                                                   -fno-omit-frame-pointer
                                                   -Wno-maybe-uninitialized) # it errs about checked code
  target_link_options(compile_options INTERFACE -fsanitize=address,undefined)
endif()

set_property(GLOBAL PROPERTY room_sources "")
set_property(GLOBAL PROPERTY code "") # all of it, headers too

function(list_code folder)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${folder}/*.h ${folder}/*.cpp)
  set_property(GLOBAL APPEND PROPERTY code ${files})
endfunction()

# A room is a folder with sources, built as one library; the names after it are what it uses. A folder inside a room can
# be a room of its own, named before the outer one.
function(room folder)
  string(REPLACE "/" "-" name ${folder})
  string(REPLACE "/" "-" uses "${ARGN}")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
  list_code(${folder})
  get_property(taken GLOBAL PROPERTY room_sources)
  list(REMOVE_ITEM sources ${taken})
  set_property(GLOBAL APPEND PROPERTY room_sources ${sources})
  if(NOT sources)
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE compile_options ${uses})
  else()
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC compile_options ${uses})
    # A program of nothing but this room and those that it uses: it links only if the room needs none above it.
    add_executable(${name}_alone ${PROJECT_SOURCE_DIR}/tools/Nothing.cpp)
    target_link_libraries(${name}_alone PRIVATE $<LINK_LIBRARY:WHOLE_ARCHIVE,${name}> -Wl,--strip-debug)
  endif()
  set_property(GLOBAL PROPERTY uppermost_room ${name})
endfunction()

function(program name folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
  list_code(${folder})
  if(sources)
    get_property(uppermost_room GLOBAL PROPERTY uppermost_room)
    add_executable(${name} ${sources})
    target_link_libraries(${name} PRIVATE ${uppermost_room} ${ARGN})
    if(LECTOVA_SANITIZE)
      target_sources(${name} PRIVATE ${PROJECT_SOURCE_DIR}/tools/Sanitizer.cpp)
    endif()
  endif()
endfunction()

# Two types of one name are a mistake that neither compiler nor linker would tell.
function(check_names)
  get_property(code GLOBAL PROPERTY code)
  list(REMOVE_DUPLICATES code)
  add_custom_command(OUTPUT names-checked DEPENDS tools/check-names ${code} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
                     COMMAND tools/check-names ${code} COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/names-checked)
  add_custom_target(names ALL DEPENDS names-checked)
endfunction()

# All files below tests/ make one program; ctest runs it test by test, every tests/play/*.txt as a whole play, and the
# benchmarks.
function(tests)
  include(GoogleTest)
  program(lectova_tests tests GTest::gmock GTest::gtest_main)
  target_compile_options(lectova_tests PRIVATE -O1) # what they test is fast; they themselves take long to compile
  gtest_discover_tests(lectova_tests WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 1500)
  # Each benchmark once: how long it takes is no matter here, only that it works.
  add_test(NAME benchmarks COMMAND lectova_bench --benchmark_min_time=0 WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
  set_tests_properties(benchmarks PROPERTIES TIMEOUT 600 FAIL_REGULAR_EXPRESSION "ERROR"
                       ENVIRONMENT "SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy")
  file(GLOB plays CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/play/*.txt)
  file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/pictures/docs)
  foreach(play ${plays})
    cmake_path(GET play STEM name)
    add_test(NAME play/${name} COMMAND lectova --script ${play}
             WORKING_DIRECTORY ${CMAKE_BINARY_DIR}/pictures)
    set_tests_properties(play/${name} PROPERTIES TIMEOUT 600 ENVIRONMENT "SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy")
  endforeach()
endfunction()
