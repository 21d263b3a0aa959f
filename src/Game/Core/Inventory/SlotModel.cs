namespace Tamberlyn.Game;

/// <summary>The small model of a block or item, as it appears in a hand or on the ground.</summary>
sealed class SlotModel : Component
{
    const float BlockSize = 0.3f;

    Mesh? blockMesh;

    public static SceneObject Build(BaseData data, Transform parent)
    {
        var root = new SceneObject(data.Name, parent);
        if (data is ItemData item)
            item.GetPrefab()?.Instantiate(root.Transform);
        else if (data is BlockData { cacheMaterials.Length: 1 or 3 or 6 } block)
        {
            root.Transform.LocalScale = new Vector3(BlockSize);
            root.Add<MeshFilter>().SharedMesh = root.Add<SlotModel>().blockMesh = ChunkCustomMesh.GetBlockMesh(block);
            root.Add<MeshRenderer>().SharedMaterials = block.cacheMaterials;
        }
        return root;
    }

    protected override void OnDestroy() => Destroy(blockMesh);
}
