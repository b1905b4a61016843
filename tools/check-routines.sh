#!/usr/bin/env bash
# Refuses the forms of co_await that g++ 12 compiles into wrong code; docs/engine.md tells why.
set -euo pipefail
cd "$(dirname "$0")/.."

status=0
# refuse PATTERN CURE
refuse() {
    if grep -rPzo --include='*.h' --include='*.cpp' "$1" src tests bench | tr '\0' '\n' | grep .; then
        echo "^ $2" >&2
        status=1
    fi
}

code='(?:[^;"]|"(?:[^"\\]|\\.)*")*?' # within one statement, and not inside a text
refuse "\bco_await $code \? " 'Name the routine before awaiting it: the result of ?: is destroyed twice.'
refuse "\bco_await $code[(,]\s*\[(?!(&|this|&, this|this, &)?\])[^]]*\]" 'Name the routine before awaiting it: what a lambda owns is destroyed twice.'
refuse '\b(if|while) \(!?co_await ' 'Take the value of co_await first.'
exit $status
