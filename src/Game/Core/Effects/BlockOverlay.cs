namespace Tamberlyn.Game;

/// <summary>A colored, animated box that highlights one cell on this peer. A cell has at most one overlay.</summary>
public sealed partial class BlockOverlay : Component
{
    public enum OverlayType { DynamiteBlink, TutorialPlaceBlock, TutorialDestroyBlock, BlockPreview }

    public const string Path = "Prefabs/Block/BlockOverlayPrefab";
    public const string PreviewPath = "Prefabs/Block/PreviewBlockOverlayPrefab";

    /// <summary>Slightly larger than a block, to avoid z-fighting.</summary>
    const float Scale = 1.004f;

    /// <summary>A preview stands in an empty cell, and keeps clear of its neighbors.</summary>
    const float PreviewScale = 0.96f;

    /// <summary>At this distance from its surface, in blocks, an overlay begins to fade, so that it doesn't tint the whole view of a player in front of it.</summary>
    const float FadeDistance = 2.5f;
    const float MinVisibility = 0.15f;

    /// <summary>One step of the animation. Intervals are relative; a full cycle is stretched to the overlay's duration.</summary>
    readonly record struct MaterialState(Color Color, float Interval);

    static readonly Dictionary<Vector3Int, BlockOverlay> ActiveBlockOverlays = [];

    /// <summary>Indexed by <see cref="OverlayType"/>. Dynamite blinks faster as its fuse burns down.</summary>
    static readonly MaterialState[][] overlayAnimationData =
    [
        [.. new[] { 6, 5, 4, 3, 2, 2, 1, 1, 1 }.SelectMany(static interval => new MaterialState[] { new(new(1, 0.97f, 0.85f, 0.4f), interval), new(Color.Clear, interval) })],
        CreatePulse(new(0.35f, 1, 0.45f), minAlpha: 0.2f, maxAlpha: 0.55f, count: 4),
        CreatePulse(new(1, 0.3f, 0.2f), minAlpha: 0.1f, maxAlpha: 0.5f, count: 8),
        CreatePulse(new(0.55f, 0.85f, 1), minAlpha: 0.15f, maxAlpha: 0.4f, count: 2),
    ];

    Material material = null!;
    MaterialState[] states = [];
    OverlayType type;
    Vector3Int position;
    bool _requireBLock;
    float secondsPerInterval, nextStateTime;
    int stateIndex = -1;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += ActiveBlockOverlays.Clear;

    public static void RegisterTemplate()
    {
        Template.Register(Path, static () => BuildBox(Scale));
        Template.Register(PreviewPath, static () => BuildBox(PreviewScale));
    }

    /// <summary>Replaces the cell's overlay.</summary>
    /// <param name="duration">Seconds per animation cycle; the cycle repeats until the overlay is deleted.</param>
    /// <param name="requireBlock">Deletes a dynamite blink when the dynamite is gone, and the other types when their cell is filled.</param>
    public static BlockOverlay? Spawn(OverlayType type, float duration, Vector3Int position, bool requireBlock)
    {
        if (EffectTemplates.Spawn(type == OverlayType.BlockPreview ? PreviewPath : Path, position)?.Get<BlockOverlay>() is not { } overlay)
        {
            Log.Error($"Failed to load overlay prefab for {type}");
            return null;
        }
        Delete(position);
        (overlay.type, overlay.position, overlay._requireBLock, overlay.states) = (type, position, requireBlock, overlayAnimationData[(int)type]);
        overlay.secondsPerInterval = duration / overlay.states.Sum(static state => state.Interval);
        overlay.ShowNextState();
        return ActiveBlockOverlays[position] = overlay;
    }

    public static void Delete(Vector3Int position)
    {
        if (ActiveBlockOverlays.Remove(position, out var overlay) && overlay.Exists())
            Destroy(overlay.SceneObject);
    }

    protected override void OnFrame()
    {
        if (_requireBLock && !IsRequiredBlock(BlockProvider.Get(position)))
            Delete(position);
        else if (Time.Now >= nextStateTime)
            ShowNextState();
        UpdateColor();
    }

    protected override void OnDestroy() => Destroy(material);

    static SceneObject BuildBox(float scale)
    {
        var box = new SceneObject(nameof(BlockOverlay));
        var material = box.Add<BlockOverlay>().material = new Material(Shader.Find("Particle"));
        box.Transform.LocalScale = new Vector3(scale);
        box.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Cube;
        box.Add<MeshRenderer>().SharedMaterials = [material];
        return box;
    }

    /// <summary>A cycle in which the color fades in and out <paramref name="count"/> times.</summary>
    static MaterialState[] CreatePulse(Color color, float minAlpha, float maxAlpha, int count)
    {
        const int Steps = 12;
        return [.. Enumerable.Range(0, Steps * count).Select(step =>
            new MaterialState(new(color.R, color.G, color.B, float.Lerp(minAlpha, maxAlpha, (1 + MathF.Cos(step * MathF.Tau / Steps)) / 2)), 1))];
    }

    bool IsRequiredBlock(int id) => type switch
    {
        OverlayType.DynamiteBlink => id == BlockDataBase.DynamiteID || id == BlockDataBase.Instance.dynamiteTriggered.id,
        OverlayType.BlockPreview => BlockUtil.IsAir(id),
        _ => id == BlockDataBase.EmptyID,
    };

    void ShowNextState()
    {
        stateIndex = (stateIndex + 1) % states.Length;
        nextStateTime = Time.Now + states[stateIndex].Interval * secondsPerInterval;
        UpdateColor();
    }

    void UpdateColor()
    {
        var color = states[stateIndex].Color;
        var half = new Vector3(0.5f);
        var distance = Camera.Main?.Transform.Position is { } eye ? Vector3.Distance(eye, Vector3.Clamp(eye, position - half, position + half)) : FadeDistance;
        material.SetColor("_Color", color.WithAlpha(color.A * Math.Clamp(distance / FadeDistance, MinVisibility, 1)));
    }
}
