/*
 * Gives access to the blocks, state bytes and light of a chunk by cell, and can reset the chunk to
 * its startup state. A cell index packs the local coordinates as x << 8 ^ y << 4 ^ z, so each of
 * them must be from 0 to 15. The Fast getters index their array directly and throw if it is
 * missing, while setters such as SetWaterSource create it when needed.
 */
namespace Tamberlyn.World;

public sealed partial class Chunk
{
    public ushort GetBlockFastById(int cell) => blocks![cell];

    public void SetBlockFastById(int cell, ushort block) => blocks![cell] = block;

    /// <summary>
    /// Resets the chunk to its state right after world load: nothing generated, player edits pending.
    /// Main thread only. Returns false if the chunk is queued or being processed.
    /// </summary>
    public bool SimulateStartupCreation()
    {
        if (IsBusy)
            return false;
        // The chunk is taken out of play before its fields are overwritten, while these calls can
        // still work with the old values.
        WorldHost.Inhabitants.SetCreaturesActive(this, false);
        WorldHost.Inhabitants.SetCharactersActive(this, false);
        ChunkGeneration.HideChunk(this);
        WorldGeneration.RemoveFromSpawnedChunks(this);
        // The shift turns a position in cells into chunk coordinates: 32 >> 4 is 2.
        var fresh = WorldGeneration.CreateChunk(position.X >> 4, position.Y >> 4, position.Z >> 4);
        // Only the fields in resetFields change. Arrays and other objects are taken over from the
        // fresh chunk by reference, not copied.
        foreach (var field in resetFields)
            field.SetValue(this, field.GetValue(fresh));
        // Comes after the field copy, which could otherwise overwrite the flags. A chunk that is
        // being observed gets its inhabitants queued for activation again.
        isCreatureActivateQueued = isCharacterActivateQueued = observersCount > 0;
        // Must follow the reset, which would otherwise wipe the edits.
        WorldHost.Edits.CopyEditsToChunk(this);
        return true;
    }

    /// <summary>
    /// The shifts bind tighter than ^, so cell (1, 2, 3) has the index 256 + 32 + 3 = 291.
    /// </summary>
    public byte GetRotationFast7(int x, int y, int z) => GetRotationFastById7(x << 8 ^ y << 4 ^ z);

    public byte GetRotationFastById7(int cell) => CellState.GetFacing(Rotations![cell]);

    public byte GetRotationFast15(int x, int y, int z) => GetRotationFastById15(x << 8 ^ y << 4 ^ z);

    public byte GetRotationFastById15(int cell) => (byte)(Rotations![cell] & CellState.ShapeMask);

    public void SetRotationFast(int x, int y, int z, int rotation) => SetRotationFastById(x << 8 ^ y << 4 ^ z, rotation);

    /// <summary>
    /// The old byte is passed in because it holds more than the facing, such as the liquid level.
    /// </summary>
    public void SetRotationFastById(int cell, int rotation) => Rotations![cell] = CellState.WithFacing(Rotations[cell], rotation);

    /// <summary>The high four bits, not shifted.</summary>
    public byte GetSpecialRotation(int x, int y, int z) => (byte)(Read(x << 8 ^ y << 4 ^ z) & CellState.LevelMask);

    public bool IsWaterSource(int x, int y, int z) => CellState.IsLiquidSource(Read(x << 8 ^ y << 4 ^ z));

    public bool IsWaterSourceFast(int x, int y, int z) => IsWaterSourceFastById(x << 8 ^ y << 4 ^ z);

    public bool IsWaterSourceFastById(int cell) => CellState.IsLiquidSource(Rotations![cell]);

    public void SetWaterSource(int x, int y, int z, bool value)
    {
        // Clearing the flag needs no array, so none is created for it.
        if (Rotations is null && !value)
            return;
        InitRotationArray();
        SetWaterSourceFast(x, y, z, value);
    }

    public void SetWaterSourceFast(int x, int y, int z, bool value) => SetWaterSourceFastById(x << 8 ^ y << 4 ^ z, value);

    public void SetWaterSourceFastById(int cell, bool value) => Rotations![cell] = CellState.WithLiquidSource(Rotations[cell], value);

    public byte GetWaterHeight(int x, int y, int z) => CellState.GetLevel(Read(x << 8 ^ y << 4 ^ z));

    public byte GetWaterHeightFast(int x, int y, int z) => GetWaterHeightFastById(x << 8 ^ y << 4 ^ z);

    public byte GetWaterHeightFastById(int cell) => CellState.GetLevel(Rotations![cell]);

    public void SetWaterHeight(int x, int y, int z, int value)
    {
        // Likewise, a height of 0 does not create an array.
        if (!IsHasRotations && value == 0)
            return;
        if (!IsHasRotations)
            Rotations = Memory.GetMemory();
        SetWaterHeightFast(x, y, z, value);
    }

    /// <summary>
    /// Without a light array, both sun and block light read as 0.
    /// </summary>
    public byte GetFullLight(int x, int y, int z) => lights is { } light ? light[x << 8 ^ y << 4 ^ z] : (byte)0;

    public byte GetFullLightFast(int x, int y, int z) => lights![x << 8 ^ y << 4 ^ z];

    public byte GetFullLightFastById(int cell) => lights![cell];

    /// <summary>
    /// Sun light is in the low four bits and block light in the high four: 0x3F gives sun 15 and
    /// block 3.
    /// </summary>
    public (byte Sun, byte Block) GetFullLightSplitFastById(int cell) => ((byte)(lights![cell] & 15), (byte)(lights[cell] >> 4));

    public byte GetSunLight(int x, int y, int z) => (byte)(GetFullLight(x, y, z) & 15);

    public byte GetBlockLight(int x, int y, int z) => (byte)(GetFullLight(x, y, z) >> 4);

    /// <summary>For tools only: in a world, light is computed from the blocks.</summary>
    public void SetFullLight(int x, int y, int z, byte light)
    {
        InitLightArray();
        lights![x << 8 ^ y << 4 ^ z] = light;
    }

    /// <summary>Raises the ore and cave targets to at least <see cref="GenerationType.Simple"/>: layers only.</summary>
    public void SetSimple()
    {
        // Only None is raised, so a target that is already higher stays as it is.
        if (targetOres == GenerationType.None)
            targetOres = GenerationType.Simple;
        if (targetCaves == GenerationType.None)
            targetCaves = GenerationType.Simple;
    }
}
