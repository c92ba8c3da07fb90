# How the house is built: a module, a test, each in one line.

set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
set(QT_QML_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/qml)
add_compile_options(-Wall -Wextra -Wpedantic -Werror -Wno-missing-field-initializers)
add_compile_definitions(QT_NO_KEYWORDS QT_NO_CAST_TO_ASCII QT_DEPRECATED_WARNINGS)
add_link_options(-fuse-ld=mold -Wl,--no-as-needed)
# Less work for the loader at each start: one folder to search, and a library's calls of its own functions are
# bound already. Data is not, so a static in an inline function is still one for all libraries.
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
string(APPEND CMAKE_SHARED_LINKER_FLAGS " -Wl,-Bsymbolic-functions")
add_compile_options(-fPIC) # libraries and programs alike, so that one precompiled header fits all
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_DEPEND=1
    CCACHE_INODECACHE=1 ${CCACHE})
endif()

option(NEWS_THOROUGH "Compile file by file, with the address and undefined-behaviour sanitizers" OFF)
if(NEWS_THOROUGH)
  # Without the check of virtual tables: the web engine's items are built without type information, and pass anywhere.
  add_compile_options(-O0 -fsanitize=address,undefined -fno-sanitize=vptr -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
  set(NEWS_TEST_TIMEOUT 900)
else()
  set(NEWS_TEST_TIMEOUT 180)
  # Reading Qt's headers is most of the compiler's work: it is done once for the app, once for the platform.
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp CONTENT "")
  foreach(qt Quick Gui)
    add_library(precompiled${qt} OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
    set_target_properties(precompiled${qt} PROPERTIES AUTOMOC OFF)
    target_link_libraries(precompiled${qt} PRIVATE Qt6::${qt})
    target_precompile_headers(precompiled${qt} PRIVATE ${CMAKE_CURRENT_LIST_DIR}/Precompiled.h)
  endforeach()
  set(NEWS_PRECOMPILED precompiledQuick)
endif()

# news_compile(target): Qt's headers come precompiled, and the sources of one folder are one unit. So a name in
# an unnamed namespace stands once in its folder.
function(news_compile target)
  target_compile_definitions(${target} PRIVATE NEWS_LOG_CATEGORY="news.${target}")
  if(NEWS_THOROUGH)
    target_compile_options(${target} PRIVATE "SHELL:-include '${CMAKE_SOURCE_DIR}/cmake/Prelude.h'")
    return()
  endif()
  target_precompile_headers(${target} REUSE_FROM ${NEWS_PRECOMPILED})
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  foreach(source ${ARGN})
    cmake_path(GET source PARENT_PATH folder)
    string(MAKE_C_IDENTIFIER "${target}/${folder}" unit)
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${unit})
  endforeach()
endfunction()

# news_module(name URI News.Name USES kit session ... LINKS Qt6::Sql ...)
# All C++ and QML files in and below the folder belong to the module, but for the folders after WITHOUT. USES names
# the modules below it.
function(news_module name)
  cmake_parse_arguments(module "" "URI" "USES;LINKS;WITHOUT" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.cpp *.h)
  foreach(folder ${module_WITHOUT})
    list(FILTER sources EXCLUDE REGEX "^${folder}/")
  endforeach()
  file(GLOB_RECURSE screens CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.qml)
  foreach(screen ${screens}) # QML knows a file by its module and its name, whatever its folder
    file(STRINGS ${screen} singleton REGEX "^pragma Singleton")
    if(singleton)
      set_source_files_properties(${screen} PROPERTIES QT_QML_SINGLETON_TYPE TRUE)
    endif()
    cmake_path(GET screen FILENAME alias)
    set_source_files_properties(${screen} PROPERTIES QT_RESOURCE_ALIAS ${alias})
  endforeach()
  # A new header alone would not make moc run again; a changed part of the configuration does.
  file(CONFIGURE OUTPUT sources.cmake CONTENT "# ${sources}\n")
  include(${CMAKE_CURRENT_BINARY_DIR}/sources.cmake)
  set(used_uris "")
  foreach(used ${module_USES})
    get_target_property(uri ${used} NEWS_URI)
    if(uri)
      list(APPEND used_uris ${uri})
    endif()
  endforeach()
  qt_add_library(${name} SHARED)
  string(REPLACE "." "/" uri_path ${module_URI})
  qt_add_qml_module(${name} URI ${module_URI} VERSION 1.0 RESOURCE_PREFIX /qml NO_PLUGIN NO_CACHEGEN
    OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/qml/${uri_path}
    SOURCES ${sources} QML_FILES ${screens} IMPORTS ${used_uris} DEPENDENCIES QtQuick ${used_uris})
  news_compile(${name} ${sources})
  set_target_properties(${name} PROPERTIES NEWS_URI ${module_URI})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  foreach(source ${sources}) # the registration of QML types includes headers by their bare names
    cmake_path(GET source PARENT_PATH folder)
    target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_SOURCE_DIR}/${folder})
  endforeach()
  target_link_libraries(${name} PUBLIC ${module_USES} Qt6::Quick Qt6::Qml PRIVATE ${module_LINKS})
  set_property(GLOBAL APPEND PROPERTY NEWS_OBJECTS $<TARGET_OBJECTS:${name}>)
  set_property(GLOBAL APPEND PROPERTY NEWS_LINKS ${module_LINKS})
endfunction()

# news_plugin(name LINKS ...): kit's folder plugins/name is a library that is loaded when it is needed (Plugin.h). It
# finds kit in the program that loads it.
add_custom_target(plugins)
function(news_plugin name)
  cmake_parse_arguments(plugin "" "" "LINKS" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} plugins/${name}/*.cpp plugins/${name}/*.h)
  add_library(${name} MODULE ${sources})
  news_compile(${name} ${sources})
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PRIVATE Qt6::Quick ${plugin_LINKS})
  add_dependencies(plugins ${name})
endfunction()

# news_tests(USES kit ... LINKS ...): every tst_*.cpp in and below the folder is a test program, run without a display.
function(news_tests)
  cmake_parse_arguments(tests "" "" "USES;LINKS" ${ARGN})
  file(GLOB_RECURSE programs CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} tst_*.cpp)
  foreach(program ${programs})
    cmake_path(GET program STEM name)
    add_executable(${name} ${program})
    news_compile(${name})
    # Empty: a test includes its own .moc file.
    set_source_files_properties(${CMAKE_CURRENT_BINARY_DIR}/${name}_autogen/mocs_compilation.cpp
      PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
    target_link_libraries(${name} PRIVATE testsupport ${tests_USES} ${tests_LINKS} Qt6::Test)
    add_test(NAME ${name} COMMAND ${name})
    set_tests_properties(${name} PROPERTIES TIMEOUT ${NEWS_TEST_TIMEOUT}
      ENVIRONMENT "QT_QPA_PLATFORM=offscreen;QT_QUICK_BACKEND=software;TZ=Asia/Shanghai;LANG=C.UTF-8")
  endforeach()
endfunction()
