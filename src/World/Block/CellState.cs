using System.Runtime.CompilerServices;

namespace Tamberlyn.World;

/// <summary>
/// The layout of a cell's state byte (<see cref="Chunk.Rotations"/>), which is also used in saves and network messages.
/// Bits 2 to 7 have several meanings; the block in the cell determines which applies, and the helpers here do not check it.
/// </summary>
/// <remarks>
/// <code>
/// bits 0-1  quarter turns around y
/// bit  2    upper half, upside down, or secondary part of a multi-cell block
/// bit  3    liquid source, half block, or opened
/// bits 4-7  liquid level, mechanism state, block without drops, or a guest's dynamite
/// </code>
/// </remarks>
public static class CellState
{
    /// <summary>Rotation around y: 0 faces +z, 1 +x, 2 -z and 3 -x.</summary>
    public const int QuarterTurnsMask = 0b0000_0011;

    /// <summary>Bits 0-2 read as a direction: the four quarter turns, then 4 for up and 5 for down.</summary>
    public const int FacingMask = 0b0000_0111;

    /// <summary>A half block is in the upper half of its cell, a model is upside down, or a wall-mountable block stands on the floor.</summary>
    public const int Upper = 0b0000_0100;

    /// <summary>For <see cref="BlockData.isPartBlock"/>: set on every cell except the one that draws the model.</summary>
    public const int SecondaryPart = Upper;

    public const int LiquidSource = 0b0000_1000;

    /// <summary>For <see cref="BlockData.isCanBeHalf"/>: the block fills half of its cell.</summary>
    public const int Half = LiquidSource;

    /// <summary>For <see cref="BlockData.isInteractive"/>: the door, gate or hatch is open.</summary>
    public const int Open = LiquidSource;

    /// <summary>Bits 0-3, which determine a block's mesh and collider.</summary>
    public const int ShapeMask = 0b0000_1111;

    /// <summary>Bits 4-7: the liquid level or mechanism state.</summary>
    public const int LevelMask = 0b1111_0000;
    public const int LevelShift = 4;

    /// <summary>A guest has placed or lit this dynamite, so its blast keeps to what guests may destroy.</summary>
    public const int GuestMade = 1 << LevelShift;

    /// <summary>The highest level. On a plain cube it means that the block came for free, as a building's foundation does, and drops nothing.</summary>
    public const int WithoutDrops = LevelMask;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int GetQuarterTurns(int state) => state & QuarterTurnsMask;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static byte GetFacing(int state) => (byte)(state & FacingMask);

    /// <summary>The liquid level or mechanism state, 0 to 15.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static byte GetLevel(int state) => (byte)((state & LevelMask) >> LevelShift);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsUpper(int state) => (state & Upper) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsSecondaryPart(int state) => (state & SecondaryPart) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsLiquidSource(int state) => (state & LiquidSource) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsHalf(int state) => (state & Half) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsOpen(int state) => (state & Open) != 0;

    /// <summary>Replaces the quarter turns, wrapping values outside 0 to 3.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static byte WithQuarterTurns(int state, int turns) => (byte)(state & ~QuarterTurnsMask | turns & QuarterTurnsMask);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static byte WithFacing(int state, int facing) => (byte)(state & ~FacingMask | facing & FacingMask);

    /// <summary>Replaces the liquid level or mechanism state with the low four bits of <paramref name="level"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static byte WithLevel(int state, int level) => (byte)(state & ShapeMask | level << LevelShift);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static byte WithLiquidSource(int state, bool isSource) => (byte)(isSource ? state | LiquidSource : state & ~LiquidSource);
}
