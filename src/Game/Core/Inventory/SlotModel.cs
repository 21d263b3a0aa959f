namespace Tamberlyn.Game;

/// <summary>The small model of a block or item, as it appears in a hand or on the ground.</summary>
static class SlotModel
{
    const float BlockSize = 0.3f;

    /// <summary>The longest side of a block with a shape of its own.</summary>
    const float CustomBlockSize = 0.42f;

    public static SceneObject Build(BaseData data, Transform parent)
    {
        var root = new SceneObject(data.Name, parent);
        if (data is ItemData item)
            item.GetPrefab()?.Instantiate(root.Transform);
        else if (data is BlockData { modelInHand: { } handModel } special)
        {
            var model = handModel.Instantiate(root.Transform);
            if (special.textureInHand is { } texture && model.GetInChildren<MeshRenderer>(includeInactive: true)?.Material is { } material)
                material.MainTexture = texture;
        }
        else if (data is BlockData { shape: BlockShape.Custom, customMesh: { } mesh, customMeshPrefab: { } prefab })
        {
            var model = prefab.Instantiate(root.Transform);
            var material = model.Get<MeshRenderer>()!.Material!;
            material.MainTexture = GameDataBase.Instance.customMeshTexture;
            // The models' tiles fill the atlas's top left cell of 4 x 4.
            material.SetTiling("_MainTex", new(0.25f), new(0, 0.75f));
            var extents = mesh.Bounds.Extents;
            model.Transform.LocalPosition = -mesh.Bounds.Center;
            root.Transform.LocalScale = new Vector3(CustomBlockSize / 2 / Math.Max(extents.X, Math.Max(extents.Y, extents.Z)));
        }
        else if (data is BlockData block)
        {
            root.Transform.LocalScale = new Vector3(BlockSize);
            BlockEntity.Instance(root.Transform, block, forceFirst: parent.SceneObject.Layer == RenderLayers.Hands);
        }
        return root;
    }

    public static void SetLight(SceneObject? model, ModelLight light)
    {
        foreach (var renderer in model.OrNull()?.GetAllInChildren<MeshRenderer>(includeInactive: true) ?? [])
            // A block model lights itself.
            if (renderer.SceneObject.Get<BlockEntity>() is null)
                foreach (var material in renderer.Materials)
                    if (material is not null)
                        light.ApplyTo(material);
    }
}
