/*
 * Registers the text commands and values through which a drive controls and inspects the world.
 * Each registration reads its line's arguments first and returns a delegate or coroutine that does
 * the work later, so cells are resolved and the world is looked up at that moment. Values give
 * null while there is no world or a needed chunk isn't generated. The block values, hash and cell
 * list share IsGenerated and GetState.
 */
using System.Collections;
using System.Security.Cryptography;

namespace Tamberlyn.Game;

/// <summary>Drive commands and values for the world and its blocks; tools/drives/README.md lists them.</summary>
static class WorldDriveCommands
{
    public static void Register()
    {
        DriveCommands.RegisterAction("set-block X Y Z BLOCK [STATE]", ReadSetBlock);
        DriveCommands.RegisterAction("leave", static _ => static () => GameManager.QuitToMainMenu().Forget());
        DriveCommands.Register("save", static _ => Save);
        DriveValues.Register("world-name", static () => WorldEntity.Instance?.name);
        DriveValues.Register("world", GetWorldState);
        DriveValues.Register("seed", static () => WorldEntity.Instance?.seed);
        DriveValues.Register("block", static line => ReadCellValue(line, static cell => GetBlockName(BlockProvider.Get(cell))));
        DriveValues.Register("block-state", static line => ReadCellValue(line, static cell => GetState(cell)));
        DriveValues.Register("world-hash", static line =>
        {
            // A cell takes three words, so the first corner is read from words 1 to 3 and the
            // second from 4 to 6.
            var (from, to) = (line.Cell(1), line.Cell(4));
            return () => HashCells(from(), to());
        });
        DriveValues.Register("world-cells", static line =>
        {
            var (from, to) = (line.Cell(1), line.Cell(4));
            return () => ReadCells(from(), to()) is { } cells ? string.Join(' ', cells.Select(static cell => $"{GetBlockName(cell.Id)}/{cell.State}")) : null;
        });
    }

    /// <summary>Waits until the current state is on disk.</summary>
    static IEnumerator Save()
    {
        // A save already under way may lack the latest changes, so it has to finish before a new
        // one starts.
        while (WorldSaver.IsSaving)
            yield return null;
        // Checked after the wait, since the world may have gone in the meantime.
        if (WorldEntity.Instance is not { Saver.CanSave: true } world)
            throw new DriveException("there is no world that this peer can save");
        var save = world.Saver.SaveWorldDataAsync();
        while (!save.IsCompleted)
            yield return null;
        // Reading Result can't block here, because the loop above ended only once the task had
        // completed.
        if (save.Result is { } error)
            throw new DriveException($"the save failed: {error.Message}");
    }

    /// <summary>
    /// The order matters: leaving wins over ready, and a game that is ready still counts as loading
    /// while the loading menu is active.
    /// </summary>
    static string? GetWorldState() => WorldEntity.Instance is null ? null
        : GameManager.IsLeaving ? "leaving"
        : WorldEntity.IsGameReady && LoadingMenu.Existing is not { SceneObject.ActiveInHierarchy: true } ? "ready" : "loading";

    static Action ReadSetBlock(DriveLine line)
    {
        // The state is optional and 0 by default; it should lie between 0 and 255 to survive the
        // cast.
        var (cell, name, state) = (line.Cell(1), line.Word(4), (byte)line.Integer(5, 0));
        return () =>
        {
            var id = name == "air" ? BlockDataBase.EmptyID : DriveArguments.FindBlock(name).GetID();
            NetworkManager.SendUpdateBlockOthers(cell(), state, (ushort)id, dropReplaced: false);
        };
    }

    static Func<object?> ReadCellValue(DriveLine line, Func<Vector3Int, object> getValue)
    {
        var getCell = line.Cell(1);
        // The cell is resolved once per reading, so the check and the value concern the same
        // position.
        return () => getCell() is var cell && IsGenerated(cell) ? getValue(cell) : null;
    }

    /// <summary>A hash of the blocks and states in a box, both corners included. Null until all its chunks are generated.</summary>
    static string? HashCells(Vector3Int from, Vector3Int to)
    {
        if (ReadCells(from, to) is not { } cells)
            return null;
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // Each cell adds three bytes, the id's low byte first: id 300 with state 2 gives 44, 1, 2.
        // The fixed order keeps the hash independent of the machine's byte order.
        foreach (var (id, state) in cells)
            hash.AppendData([(byte)id, (byte)(id >> 8), state]);
        // The first 8 bytes of the hash become 16 hex digits.
        return Convert.ToHexStringLower(hash.GetCurrentHash(), 0, 8);
    }

    /// <summary>The blocks and states in a box, both corners included, Z first. Null until all its chunks are generated.</summary>
    static List<(ushort Id, byte State)>? ReadCells(Vector3Int from, Vector3Int to)
    {
        var cells = new List<(ushort, byte)>();
        foreach (var cell in CellBox.Around(from, to))
        {
            // One missing chunk discards the whole list, so callers never get a partial box.
            if (!IsGenerated(cell))
                return null;
            // Air has two ids, and a save may turn one into the other.
            var id = BlockProvider.Get(cell) is var block && BlockUtil.IsAir(block) ? BlockDataBase.AirID : block;
            cells.Add(((ushort)id, GetState(cell)));
        }
        return cells;
    }

    /// <summary>
    /// An id without an entry is shown as its number, for example "999".
    /// </summary>
    static string GetBlockName(int id) => BlockUtil.IsAir(id) ? "air" : BlockDataBase.Get(id)?.Name ?? $"{id}";

    /// <summary>
    /// A chunk that doesn't exist fails the pattern as well.
    /// </summary>
    static bool IsGenerated(Vector3Int cell) => ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasOnceCompleted: true };

    static byte GetState(Vector3Int cell) => BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, byte.MaxValue);
}
