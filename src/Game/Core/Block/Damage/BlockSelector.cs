namespace Tamberlyn.Game;

/// <summary>
/// Outlines the block that the local player aims at, or with a seed in hand, the free soil behind a plant. With touch input and no crosshair
/// there is no aim between touches, so it shows only while a block is being broken.
/// </summary>
public sealed class BlockSelector : Component
{
    public const string Path = "Prefabs/Block/BlockSelectorPrefab";

    /// <summary>Highlights the block's own shape.</summary>
    MeshFilter model = null!;

    /// <summary>The edges of the shape's bounding box.</summary>
    Transform frame = null!;

    /// <summary>The outlined cell; null while the selector is hidden.</summary>
    public Vector3Int? Cell { get; private set; }

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var selector = new SceneObject(nameof(BlockSelector)).Add<BlockSelector>();
        selector.model = AddMesh("Model", selector.Transform, lineWidth: 0, fill: 0.07f);
        selector.frame = AddMesh("Frame", selector.model.Transform, lineWidth: 1, fill: 0).Transform;
        selector.HideSelector();
        return selector.SceneObject;
    });

    /// <summary>Gives the object the mesh and world pose of the block in the cell, exactly as the chunk mesh shows it.</summary>
    public static void ChangeShape(MeshFilter target, Vector3Int cell)
    {
        cell = BlockParts.FindMainCell(cell);
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        var block = BlockDataBase.Get(id);
        var (model, quarterTurns) = BlockModelWriter.FindModel(cell);
        var isHalf = block is { isCanBeHalf: true } && CellState.IsHalf(state);
        target.SharedMesh = model?.Mesh ?? PrimitiveMeshes.Cube;
        target.Transform.SetPositionAndRotation(cell + new Vector3(0, !isHalf ? 0 : CellState.IsUpper(state) ? 0.25f : -0.25f, 0), Angles.FromEuler(0, quarterTurns * 90, 0));
        target.Transform.LocalScale = new Vector3(1, isHalf ? 0.5f : 1, 1);
    }

    public void HideSelector()
    {
        Cell = null;
        model.SceneObject.SetActive(false);
    }

    public void ShowSelector(Vector3Int cell)
    {
        Cell = cell;
        ChangeShape(model, cell);
        var bounds = model.SharedMesh!.Bounds;
        (frame.LocalPosition, frame.LocalScale) = (bounds.Center, Vector3.Max(bounds.Extents * 2, new Vector3(0.01f)));
        // A translucent cube around a few blades of grass would hide them.
        model.SceneObject.Get<MeshRenderer>()!.Enabled = BlockDataBase.Get(BlockProvider.Get(cell.X, cell.Y, cell.Z)) is not { shape: BlockShape.Plant or BlockShape.SeaPlant };
        model.SceneObject.SetActive(true);
    }

    protected override void OnLateFrame()
    {
        if (LocalPlayer.Instance is { } player && GetAimRay(player) is { } ray && player.Actions.GetHitInfo(ray) is { isHitSomething: true, isHitEntity: false, isHitVehicle: false } hit)
            ShowSelector(FindFreeSoil(player, hit) ?? hit.blockDestroyPos);
        else
            HideSelector();
    }

    protected override void OnDestroy()
    {
        foreach (var renderer in SceneObject.GetAllInChildren<MeshRenderer>(includeInactive: true))
            Destroy(renderer.SharedMaterial);
    }

    static Vector3Int? FindFreeSoil(LocalPlayer player, HitInfo hit) =>
        player.HandData is ItemSeedData seed && player.Actions.FindSoil(hit) is { } soil && PlayerActions.GetGrowthRate(soil, seed) > 0 ? soil : null;

    static Ray? GetAimRay(LocalPlayer player)
    {
        if (!WorldEntity.IsGameReady || !player.inputEnable || player.Entity.isNetDied || player.Entity.IsInVehicle || player.IsNotNormalPlayer || Camera.Main is not { } camera)
            return null;
        if (player.playerInterface.mobileInput is not { } touch || SettingsManager.CrosshairToggleCache)
            return camera.CenterRay;
        return touch.isInteractionTouch && player.Actions.blockSelectorTime >= Time.Now ? camera.ScreenPointToRay(touch.PointerPosition) : null;
    }

    static MeshFilter AddMesh(string name, Transform parent, float lineWidth, float fill)
    {
        var material = new Material(Shader.Find("BlockSelector"));
        material.SetFloat("_Lines", lineWidth);
        material.SetFloat("_Fill", fill);
        var filter = new SceneObject(name, parent).Add<MeshFilter>();
        filter.SharedMesh = PrimitiveMeshes.Cube;
        filter.SceneObject.Add<MeshRenderer>().SharedMaterial = material;
        return filter;
    }
}
