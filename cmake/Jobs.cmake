# As many compilers and linkers at once as the memory holds. Ninja alone counts only the cores.
cmake_host_system_information(RESULT memory QUERY TOTAL_PHYSICAL_MEMORY) # in MiB
foreach(file /sys/fs/cgroup/memory.max /sys/fs/cgroup/memory/memory.limit_in_bytes) # a container's limit
    if(EXISTS ${file})
        file(READ ${file} bytes)
        if(bytes MATCHES "^[0-9]+") # not "max"
            math(EXPR limit "${CMAKE_MATCH_0} >> 20")
            if(limit LESS memory)
                set(memory ${limit})
            endif()
        endif()
    endif()
endforeach()
math(EXPR compilers "${memory} / 1000 + 1")
math(EXPR linkers "${memory} / 4000 + 1")
set_property(GLOBAL PROPERTY JOB_POOLS compile=${compilers} link=${linkers})
set(CMAKE_JOB_POOL_COMPILE compile)
set(CMAKE_JOB_POOL_LINK link)
