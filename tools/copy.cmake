# cmake -P copy.cmake FROM TO: makes the folder TO a fresh copy. Its files can be written, and hidden ones stay behind.
set(from ${CMAKE_ARGV3})
set(to ${CMAKE_ARGV4})
file(REMOVE_RECURSE ${to})
file(GLOB_RECURSE files FOLLOW_SYMLINKS RELATIVE ${from} ${from}/[!.]*)
foreach(file ${files})
  configure_file(${from}/${file} ${to}/${file} COPYONLY NO_SOURCE_PERMISSIONS)
endforeach()
