# What keeps the build fast: all checkouts of a machine share what has been compiled and painted, and take turns.
set(slot ${PROJECT_SOURCE_DIR}/tools/slot)
set(store "$ENV{HOME}/.cache/velk" CACHE PATH "What the checkouts share; it may be deleted at any time")
file(MAKE_DIRECTORY ${store})

find_program(ccache ccache)
if(ccache)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_DIR=${store}/objects CCACHE_MAXSIZE=20G CCACHE_BASEDIR=${PROJECT_SOURCE_DIR}
        CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_INODECACHE=1 CCACHE_PREFIX=${slot}
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${ccache})
endif()
set(CMAKE_CXX_LINKER_LAUNCHER ${slot})
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")  # thin: it only names its objects
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <OBJECTS>")

find_program(mold mold)
if(mold AND CMAKE_BUILD_TYPE STREQUAL Debug)
    add_link_options(-fuse-ld=mold -Wl,--no-threads)
endif()

# The targets that follow in this folder read a header of tools/build ready-made, with the folder's options.
# It lies outside the checkout, since only then do two checkouts compile alike.
define_property(TARGET PROPERTY VELK_PRECOMPILED INITIALIZE_FROM_VARIABLE VELK_PRECOMPILED)
set(readyMade "$<$<BOOL:$<TARGET_PROPERTY:VELK_PRECOMPILED>>:SHELL:-Xclang -include-pch -Xclang $<TARGET_PROPERTY:VELK_PRECOMPILED>>")
function(precompile header)
    if(NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
        return()
    endif()
    get_directory_property(options COMPILE_OPTIONS)
    list(REMOVE_ITEM options "${readyMade}")
    set_directory_properties(PROPERTIES COMPILE_OPTIONS "${options};${readyMade}")
    string(TOUPPER ${CMAKE_BUILD_TYPE} type)
    separate_arguments(usual UNIX_COMMAND "-std=c++20 ${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")

    set(headers ${PROJECT_SOURCE_DIR}/tools/build/standard.h ${PROJECT_SOURCE_DIR}/tools/build/${header})
    file(TIMESTAMP /usr/include installed)
    set(all "${CMAKE_CXX_COMPILER_VERSION} ${installed} ${usual} ${options}")
    foreach(file ${headers})
        file(READ ${file} text)
        string(APPEND all "${text}")
    endforeach()
    string(MD5 name "${all}")
    set(folder ${store}/headers/${name})

    file(LOCK ${store}/headers DIRECTORY GUARD FUNCTION)
    if(NOT EXISTS ${folder}/${header}.pch)
        file(COPY ${headers} DESTINATION ${folder})
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${usual} ${options} -fpch-instantiate-templates
            -Xclang -fno-pch-timestamp -x c++-header ${folder}/${header} -o ${folder}/${header}.pch COMMAND_ERROR_IS_FATAL ANY)
    endif()
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${headers} ${folder}/${header}.pch)
    set(VELK_PRECOMPILED ${folder}/${header}.pch PARENT_SCOPE)
endfunction()
