# Tests with the sanitizers read the content of the plain build, which ./test makes first:
#
#   build/sanitize/content -> build/dev/content
set(content ${CMAKE_BINARY_DIR}/content)
if(NOT IS_SYMLINK ${content})
  file(REMOVE_RECURSE ${content})
  file(CREATE_LINK ../dev/content ${content} SYMBOLIC)
endif()
foreach(target content sound_files made_tables films launch_picture)
  add_custom_target(${target})
endforeach()
