# Sounds are rendered from their sources in assets/ when building.
