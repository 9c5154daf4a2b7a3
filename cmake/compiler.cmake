# How every file is compiled: flags, compiler cache, precompiled standard headers.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release)
endif()
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")

set(SANITIZE "" CACHE STRING "What the compiler's sanitizers look for: address,undefined or thread")
# -fPIC everywhere, since one precompiled header serves libraries and programs.
add_compile_options(-Wall -Wextra -Wsuggest-override -fno-strict-aliasing -fPIC -fno-semantic-interposition)
# Some processors multiply and add in one step, which rounds otherwise. So a seed gives the same level on all of them.
add_compile_options(-ffp-contract=off)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  # Cold halves of functions are now and then empty. Then mold 1.10 finds two functions at one place, and an exception
  # that passes there aborts the program.
  add_compile_options(-fno-reorder-blocks-and-partition)
  # Files that compile together are to the compiler like headers of one, which may have no local types.
  add_compile_options(-Wno-subobject-linkage)
else()
  add_compile_options(-Wno-overloaded-virtual) # a popup has an onPause() of its own, and a block an onDestroy()
endif()
add_link_options(LINKER:--no-undefined)
# A library of which only the described classes are used is needed as well.
add_link_options(LINKER:--no-as-needed)
if(SANITIZE) # it confuses some of the compiler's checks, so that its warnings are no errors
  add_compile_options(-fsanitize=${SANITIZE} -fno-omit-frame-pointer)
  add_link_options(-fsanitize=${SANITIZE})
else()
  add_compile_options(-Werror)
endif()

# The compiler cache serves every checkout of the project: paths count from the project's root.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
    env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Every target uses the same precompiled standard headers.
add_library(std OBJECT ${CMAKE_SOURCE_DIR}/cmake/std.cpp)
target_include_directories(std PRIVATE ${CMAKE_SOURCE_DIR}/src)
target_precompile_headers(std PRIVATE <std.h>)
# Two builds of a precompiled header differ in their bytes; the compiler cache goes by this file in its place.
configure_file(src/std.h CMakeFiles/std.dir/cmake_pch.hxx.gch.sum COPYONLY)
