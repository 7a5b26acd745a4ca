# Makes the levels of the number game from their maps:
#
#   content/blocknumber/levels/<level>.map    Games_Data/Sumfall/Levels/<level>.json
#
# New maps are found by themselves.

file(GLOB maps CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/blocknumber/levels/*.map)
set(made_levels ${CMAKE_BINARY_DIR}/content/Games_Data/Sumfall/Levels)
add_custom_command(
  OUTPUT ${made_levels}/levels.stamp
  COMMAND ${CMAKE_COMMAND} -E rm -rf ${made_levels}
  COMMAND make_number_levels ${CMAKE_SOURCE_DIR}/content/blocknumber/levels ${made_levels}
  COMMAND ${CMAKE_COMMAND} -E touch ${made_levels}/levels.stamp
  DEPENDS make_number_levels ${maps}
  COMMENT "Making the levels of the number game"
  VERBATIM)
add_custom_target(number_levels ALL DEPENDS ${made_levels}/levels.stamp)
add_dependencies(content number_levels)
