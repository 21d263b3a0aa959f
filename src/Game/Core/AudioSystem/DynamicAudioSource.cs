using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// The sounds of fire, bonfires, torches and lit dynamite: one source per kind for the whole world. Blocks are found when they change,
/// and by a search through shells of growing radius around the player.
/// </summary>
public sealed class DynamicAudioSource : Component
{
    /// <summary>The hearing distance, in blocks.</summary>
    public const float StartDistance = 10;

    const int MaxSearchRange = (int)StartDistance - 1;
    const int MaxAxisOffset = 10;

    static readonly TimeSpan searchBudgetPerFrame = TimeSpan.FromMilliseconds(0.1);

    /// <summary>Shell r holds the offsets with a length from r up to r + 1, nearest first.</summary>
    static readonly Vector3Int[][] shells = CreateShells();

    BlockSoundSource[] sources = [];
    Vector3Int searchCenter;
    int currentSearchRange;
    int nextOffset;
    bool isUpdating;

    public static DynamicAudioSource? Instance { get => field.OrNull(); private set; }

    /// <summary>Offers the cell to the sound of its block, if that has one.</summary>
    public static void TryPlaceAudioAt(Vector3Int pos)
    {
        if (Instance is { } instance && PlayerEntity.Instance.OrNull() is { } player)
            instance.Offer(pos, player.Transform.Position);
    }

    protected override void OnCreate()
    {
        Instance = this;
        var blocks = BlockDataBase.Instance;
        sources =
        [
            new(BlockDataBase.FireID, "fire", Transform), new(blocks.bonfire.id, "bonfire", Transform),
            new(BlockDataBase.TorchID, "torch", Transform), new(blocks.dynamiteTriggered.id, "fuse", Transform),
        ];
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void OnFrame()
    {
        if (!WorldEntity.IsGameReady || PlayerEntity.Instance.OrNull() is not { } player)
            return;
        var listener = player.Transform.Position;
        if (!isUpdating)
            BeginShell(listener);
        ContinueShell(listener);
        foreach (var source in sources)
            source.UpdateVolume(listener, StartDistance);
    }

    static Vector3Int[][] CreateShells()
    {
        var axis = Enumerable.Range(-MaxAxisOffset, 2 * MaxAxisOffset + 1).ToArray();
        var offsets = from x in axis from y in axis from z in axis select new Vector3Int(x, y, z);
        return [.. offsets.OrderBy(static offset => offset.LengthSquared).GroupBy(static offset => (int)MathF.Sqrt(offset.LengthSquared))
            .Take(MaxSearchRange + 2).Select(static shell => shell.ToArray())];
    }

    void BeginShell(Vector3 listener)
    {
        foreach (var source in sources)
            source.Validate();
        currentSearchRange = (currentSearchRange + 1) % shells.Length;
        (searchCenter, nextOffset) = (Vector3Int.Truncate(Vector3.Round(listener, MidpointRounding.ToNegativeInfinity)), 0);
    }

    void ContinueShell(Vector3 listener)
    {
        const int CellsPerTimeCheck = 8;
        var (shell, start) = (shells[currentSearchRange], Stopwatch.GetTimestamp());
        do
            Offer(searchCenter + shell[nextOffset++], listener);
        while (nextOffset < shell.Length && (nextOffset % CellsPerTimeCheck != 0 || Stopwatch.GetElapsedTime(start) <= searchBudgetPerFrame));
        isUpdating = nextOffset < shell.Length;
    }

    void Offer(Vector3Int cell, Vector3 listener)
    {
        var id = BlockProvider.GetIgnorePerlin(cell);
        foreach (var source in sources)
            if (source.BlockId == id)
                source.Offer(cell, listener);
    }
}
