# Pictures are rendered from their sources in assets/ when building.
