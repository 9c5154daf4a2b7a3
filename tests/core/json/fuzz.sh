#!/usr/bin/env bash
# Looks for texts that the JSON tree can't take: fuzz.sh [seconds]. Needs clang with its run-time libraries.
# What it finds is written to tests/core/json/inputs/. Its collection of texts is kept in /tmp/json_corpus.
set -eu
cd "$(dirname "$0")/../../.."
gcc=$(dirname "$(g++ -print-libgcc-file-name)")
mkdir -p /tmp/json_corpus tests/core/json/inputs
clang++ -std=c++20 -g -O1 -fsanitize=fuzzer,address,undefined -Isrc -idirafter "$gcc/include" -include src/std.h \
    -o /tmp/json_fuzz tests/core/json/JSONFuzz.cpp src/core/json/JSON{Members,Node,Reader,Writer}.cpp \
    src/core/util/{DateTime,Guid}.cpp src/engine/base/{Error,Stack,Text}.cpp -lbacktrace
/tmp/json_fuzz -max_total_time="${1:-300}" -max_len=30000 -timeout=2 -artifact_prefix=tests/core/json/inputs/ /tmp/json_corpus
