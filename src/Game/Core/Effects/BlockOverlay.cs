namespace Tamberlyn.Game;

/// <summary>A colored, animated box that highlights one cell on this peer. A cell has at most one overlay.</summary>
public sealed class BlockOverlay : Component
{
    public enum OverlayType { DynamiteBlink = 0 }

    public const string Path = "Prefabs/Block/BlockOverlayPrefab";

    /// <summary>Slightly larger than a block, to avoid z-fighting.</summary>
    const float Scale = 1.004f;

    /// <summary>One step of the animation. Intervals are relative; a full cycle is stretched to the overlay's duration.</summary>
    readonly record struct MaterialState(Color Color, float Interval);

    static readonly Dictionary<Vector3Int, BlockOverlay> ActiveBlockOverlays = [];

    /// <summary>Indexed by <see cref="OverlayType"/>. Dynamite blinks faster as its fuse burns down.</summary>
    static readonly MaterialState[][] overlayAnimationData =
    [
        [.. new[] { 6, 5, 4, 3, 2, 2, 1, 1, 1 }.SelectMany(static interval => new MaterialState[] { new(new(1, 0.97f, 0.85f, 0.4f), interval), new(Color.Clear, interval) })],
    ];

    Material material = null!;
    MaterialState[] states = [];
    Vector3Int position;
    bool _requireBLock;
    float secondsPerInterval, nextStateTime;
    int stateIndex = -1;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += ActiveBlockOverlays.Clear;

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var box = new SceneObject(nameof(BlockOverlay));
        var material = box.Add<BlockOverlay>().material = new Material(Shader.Find("Particle"));
        box.Transform.LocalScale = new Vector3(Scale);
        box.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Cube;
        box.Add<MeshRenderer>().SharedMaterials = [material];
        return box;
    });

    /// <summary>Replaces the cell's overlay.</summary>
    /// <param name="duration">Seconds per animation cycle; the cycle repeats until the overlay is deleted.</param>
    /// <param name="requireBlock">Deletes the overlay when the cell no longer holds the block that it highlights.</param>
    public static BlockOverlay? Spawn(OverlayType type, float duration, Vector3Int position, bool requireBlock)
    {
        if (EffectTemplates.Spawn(Path, position)?.Get<BlockOverlay>() is not { } overlay)
        {
            Log.Error($"Failed to load overlay prefab for {type}");
            return null;
        }
        Delete(position);
        (overlay.position, overlay._requireBLock, overlay.states) = (position, requireBlock, overlayAnimationData[(int)type]);
        overlay.secondsPerInterval = duration / overlay.states.Sum(static state => state.Interval);
        overlay.ShowNextState();
        return ActiveBlockOverlays[position] = overlay;
    }

    public static void Delete(Vector3Int position)
    {
        if (ActiveBlockOverlays.Remove(position, out var overlay) && overlay.Exists())
            Destroy(overlay.SceneObject);
    }

    public static bool Contains(Vector3Int position) => ActiveBlockOverlays.ContainsKey(position);

    protected override void OnFrame()
    {
        if (_requireBLock && BlockProvider.Get(position) is var id && id != BlockDataBase.DynamiteID && id != BlockDataBase.Instance.dynamiteTriggered.id)
            Delete(position);
        else if (Time.Now >= nextStateTime)
            ShowNextState();
    }

    protected override void OnDestroy() => Destroy(material);

    void ShowNextState()
    {
        stateIndex = (stateIndex + 1) % states.Length;
        material.SetColor("_Color", states[stateIndex].Color);
        nextStateTime = Time.Now + states[stateIndex].Interval * secondsPerInterval;
    }
}
