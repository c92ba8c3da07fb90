# How the house is built: a module, a test, each in one line.

set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
set(QT_QML_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/qml)
add_compile_options(-Wall -Wextra -Wpedantic -Werror -Wno-missing-field-initializers)
add_compile_definitions(QT_NO_KEYWORDS QT_NO_CAST_TO_ASCII QT_DEPRECATED_WARNINGS)
add_link_options(-fuse-ld=mold -Wl,--no-as-needed)
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

# news_module(name URI News.Name USES kit session ... LINKS Qt6::Sql ...)
# All C++ and QML files in and below the folder belong to the module. USES names the modules below it.
function(news_module name)
  cmake_parse_arguments(module "" "URI" "USES;LINKS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.cpp *.h)
  file(GLOB_RECURSE screens CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.qml)
  foreach(screen ${screens}) # QML knows a file by its module and its name, whatever its folder
    cmake_path(GET screen FILENAME alias)
    set_source_files_properties(${screen} PROPERTIES QT_RESOURCE_ALIAS ${alias})
  endforeach()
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
  set_target_properties(${name} PROPERTIES NEWS_URI ${module_URI})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  foreach(source ${sources}) # the registration of QML types includes headers by their bare names
    cmake_path(GET source PARENT_PATH folder)
    target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_SOURCE_DIR}/${folder})
  endforeach()
  target_link_libraries(${name} PUBLIC ${module_USES} Qt6::Quick Qt6::Qml PRIVATE ${module_LINKS})
endfunction()

# news_tests(USES kit ... LINKS ...): every tst_*.cpp of the folder is a test program, run without a display.
function(news_tests)
  cmake_parse_arguments(tests "" "" "USES;LINKS" ${ARGN})
  file(GLOB programs CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} tst_*.cpp)
  foreach(program ${programs})
    cmake_path(GET program STEM name)
    add_executable(${name} ${program})
    target_link_libraries(${name} PRIVATE testsupport ${tests_USES} ${tests_LINKS} Qt6::Test)
    add_test(NAME ${name} COMMAND ${name})
    set_tests_properties(${name} PROPERTIES TIMEOUT 180
      ENVIRONMENT "QT_QPA_PLATFORM=offscreen;QT_QUICK_BACKEND=software;TZ=Asia/Shanghai;LANG=C.UTF-8")
  endforeach()
endfunction()
