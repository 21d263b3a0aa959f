namespace Tamberlyn.World;

/// <summary>A fire whose burn time is over ignites all flammable neighbors and goes out. In the rain it only goes out, or a storm would burn down a village.</summary>
sealed class FireTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    /// <summary>Chests don't burn: lava behind a wall and a wire could otherwise empty somebody's storage room from afar.</summary>
    public static bool IsFlammable(ushort id) => BlockDataBase.Get(id) is { type: BlockType.Solid, material: BlockMaterial.Grass or BlockMaterial.Wood } && id != BlockDataBase.Instance.chest.id;

    protected override void TickProcess()
    {
        if (!WorldHost.IsRainedOn(position))
            foreach (var offset in FaceUtil.DirectionFaces)
                if (IsFlammable(GetBlock(position + offset)))
                    Burn(position + offset);
        TryDie();
    }

    void Burn(Vector3Int cell)
    {
        networkTickData.Add(new BlockChange(cell, 0, BlockDataBase.FireID));
        bts.AddBlockTickAndNeighbors(cell, BlockDataBase.FireID);
    }
}
