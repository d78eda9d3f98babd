#pragma once

class Stream;
struct zip_error;
struct zip_source;

// Lets the zip library read an archive from a stream, which must outlive the source.
zip_source* ZipSourceOf(Stream& stream, zip_error* error);
