namespace Tamberlyn.World;

/// <summary>Lookup tables for the underground layers, built when a world loads.</summary>
public sealed partial class WorldData
{
    /// <summary>The layer at each depth step; null where none covers it.</summary>
    public static LayerData?[] DepthToLayer = new LayerData?[256];

    /// <summary>At <see cref="LayerData.aboveId"/> + block id: whether the block is the ground of a deeper layer.</summary>
    public static bool[] AboveLayerMap = [];

    public static bool IsAboveLayer(int layerAboveId, byte blockId) => AboveLayerMap[layerAboveId + blockId];

    public void InitMath()
    {
        layerList.Sort(static (a, b) => a.depth.X.CompareTo(b.depth.X));
        var layers = layerList.ToArray();
        var depthToLayer = new LayerData?[256];
        for (var depth = 0; depth < depthToLayer.Length; depth++)
            depthToLayer[depth] = Array.Find(layers, layer => layer.depth.X <= depth && depth <= layer.depth.Y);
        var above = new bool[layers.Length * 256 + 256];
        for (var i = 0; i < layers.Length; i++)
        {
            layers[i].aboveId = i * 256;
            for (var id = 0; id < 256; id++)
                above[i * 256 + id] = IsAboveLayer(layers[i], BlockDataBase.Get(id));
        }
        (DepthToLayer, AboveLayerMap) = (depthToLayer, above);
    }

    /// <summary>Whether the block is the ground of a layer below the given one.</summary>
    public bool IsAboveLayer(LayerData layer, BlockData? block)
    {
        if (block is null)
            return false;
        var index = layerList.IndexOf(layer);
        return index >= 0 && index < layerList.FindIndex(other => other.blockData?.id == block.id);
    }
}
