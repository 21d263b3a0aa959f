/*
 * Holds compile-time numbers only: the edge length of a chunk with its highest local index, eight
 * facing values from 0 to 7 that fit in three bits, and two lock values, 8 and 16, that are
 * separate single bits above them.
 */
namespace Tamberlyn.World;

/// <summary>Numbers of a chunk and of the state byte of its cells.</summary>
public static class ChunkConstants
{
    public const int CHUNK_SIZE = 16;
    public const int CHUNK_SIZE_MINUS1 = 15;

    public const byte ROTATION_FRONT = 0;
    public const byte ROTATION_RIGHT = 1;
    public const byte ROTATION_BACK = 2;
    public const byte ROTATION_LEFT = 3;
    public const byte ROTATION_FRONT_FLIP = 4;
    public const byte ROTATION_RIGHT_FLIP = 5;
    public const byte ROTATION_BACK_FLIP = 6;
    public const byte ROTATION_LEFT_FLIP = 7;
    public const byte ROTATION_LOCK_XZ = 8;
    public const byte ROTATION_LOCK_Y = 16;
}
