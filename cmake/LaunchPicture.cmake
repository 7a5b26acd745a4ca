# Draws what the app shows first into pictures/launch.atlas, which a window shows while the graphics driver starts. It is
# drawn again when the look changes, not with every change of the engine.
set(launch_picture ${CMAKE_BINARY_DIR}/content/pictures/launch.atlas)
set(launch_look tools/MakeLaunchPicture.cpp shell/scenes/LoadingLook.cpp ui/Page.cpp ui/Picture.cpp ui/Quilly.cpp)
list(TRANSFORM launch_look PREPEND ${CMAKE_SOURCE_DIR}/)
set(launch_atlases backdrop covers quilly ui)
list(TRANSFORM launch_atlases REPLACE "(.+)" "${CMAKE_BINARY_DIR}/content/pictures/\\1.atlas")
add_custom_command(
  OUTPUT ${launch_picture}
  COMMAND ${CMAKE_COMMAND} -E env LP_NUM_THREADS=1 $<TARGET_FILE:make_launch_picture> ${launch_picture}
  DEPENDS ${launch_look} ${launch_atlases}
  COMMENT "Drawing what the app shows first"
  VERBATIM)
add_custom_target(launch_picture ALL DEPENDS ${launch_picture})
add_dependencies(launch_picture make_launch_picture content)
