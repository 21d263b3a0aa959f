/*
 * Collects the faces to draw as bits per cell, then walks the chunk once and writes each cell's
 * faces together with its plant, fire or custom model. SelectFaces fills the shared CellSides, and
 * the walk empties it again through SelectCells and AddCell, so the selection has to be complete
 * before the walk starts. The type parameter picks the UV layout, and the constructor flag decides
 * whether ruled blocks connect to their neighbors.
 */
namespace Tamberlyn.World;

/// <summary>
/// Draws, cell by cell, what the dark and sunlit sweeps leave: partly lit faces, half blocks, plants, fire and custom models.
/// A face between two chunks is drawn by the chunk that holds the cell in front of it.
/// </summary>
readonly struct PerBlockMesher<TUvs>(ChunkMesherData data, bool connectsRuledBlocks) : ICellVisitor where TUvs : struct, IUvLayout
{
    /// <summary>In <see cref="CellSides"/>, bits 0 to 5 are the neighbouring chunks' faces by border side; the cell's own faces follow.</summary>
    const int FirstOwnBit = 6;

    /// <summary>
    /// Offset of the six water faces in SeaPlantFaces: side 3 is entry 5.
    /// </summary>
    const int PlantPlaneCount = 2;

    readonly Chunk chunk = data.chunk;
    readonly CandidateFaces candidates = data.Candidates;
    readonly CellSides sides = data.CellSides;
    readonly bool isDecorOnly = WorldData.Instance is { isUseCreateDecorOnlyMesher: true };

    public void Run()
    {
        // Plants and models have no bits in CellSides, so their row flags must start the walk even
        // when no face was selected.
        if (!isDecorOnly && SelectFaces() || data.rows.HasPlants || data.rows.HasDecor)
            CellWalk.Run(chunk, this);
    }

    /// <summary>
    /// Taking a row clears it, so a second call for the same row would return only plants and
    /// models.
    /// </summary>
    public uint SelectCells(int row) => sides.TakeRow(row) | data.rows[row].Plant | data.rows[row].Decor;

    public bool AddCell(int cell)
    {
        var faces = sides.TakeCell(cell);
        // Each step removes the lowest set bit. Bits 2 and 9 give the neighboring chunk's face at
        // border side 2, then the cell's own face on side 3.
        for (var remaining = faces; remaining != 0; remaining &= remaining - 1)
        {
            var bit = BitOperations.TrailingZeroCount(remaining);
            AddFace(bit < FirstOwnBit ? candidates.GetNeighborFace(cell, bit) : candidates.GetFace(cell, bit - FirstOwnBit));
        }
        var own = candidates.GetCell(cell);
        // AddShape stands first so that the shape is written even if the cell also has faces. A
        // cell without a shape still returns true when it took any face.
        if (BlockDataBase.Get(own.Id) is { } block)
            return AddShape(cell, block, own.State) || faces != 0;
        Log.Error($"The block {own.Id} at cell {cell} of {chunk} is not defined");
        return faces != 0;
    }

    bool SelectFaces()
    {
        var hasFaces = false;
        foreach (ref readonly var face in candidates.Inward)
        {
            var block = face.Own.Block;
            if (FlatFaceRules.GetStage(face, block) != FlatStage.PerBlock || !FlatFaceRules.IsVisible(face, block))
                continue;
            // Liquid faces skip the pending-side test and follow their own rule instead.
            if (block.shape == BlockShape.Water ? !IsLiquidFaceAllowed(face, block) : !face.IsPending(chunk.pendingRenderSides))
                continue;
            // A face of a cell outside the chunk is stored at the cell in front of it, under the
            // opposite side: side 3 becomes bit 2. GetNeighborFace finds it again from that pair.
            if (face.IsInChunk)
                sides.Add(ChunkCells.IndexOf(face.Position), FirstOwnBit + face.Side);
            else
                sides.Add(ChunkCells.IndexOf(face.Position + FaceUtil.DirectionFaces[face.Side]), face.Side ^ 1);
            hasFaces = true;
        }
        return hasFaces;
    }

    /// <summary>
    /// Only the top of a liquid that is not semi-transparent needs the look at surrounding cells.
    /// The water level counts only for layouts without texture layers.
    /// </summary>
    bool IsLiquidFaceAllowed(in CellFace face, BlockData block) => !face.IsTop || block.transparency == BlockTransparency.SemiTransparent
        || LiquidSurface.IsTopDrawn(chunk.position + face.Position, face.Own.Id, checksWaterLevel: !TUvs.HasLayer);

    void AddFace(in CellFace face)
    {
        var (block, side) = (face.Own.Block, (Face.BlockSide)face.Side);
        var (light, shade) = (FlatFaceRules.GetLight(face, block), LightGeneration.GetSideLightMultiplierValue(side));
        // The low four bits index sunlight and the high four block light: 0x3F reads entries 15
        // and 3. Both are scaled by the side's shade.
        var (sun, blockLight) = (LightGeneration.LightValues[light & 15] * shade, LightGeneration.LightValues[light >> 4] * shade);
        if (face.Own.IsHalf)
            QuadWriter.AddHalfFace<TUvs>(chunk.mesh!, side, face.Position, block, face.Own.State, sun, blockLight);
        else
            QuadWriter.AddFace<TUvs>(chunk.mesh!, (block.shape == BlockShape.Water ? FaceUtil.WaterFaces : FaceUtil.BlockFaces)[face.Side], face.Position, block, face.Own.State, sun, blockLight);
    }

    bool AddShape(int cell, BlockData block, int state)
    {
        // Custom models come before the decor-only test, so that mode still draws them. A
        // secondary part never takes the connecting path.
        if (block.shape == BlockShape.Custom)
            return connectsRuledBlocks && block is { isRuled: true, isUseSpecialWallAttachement: false } && !(block.isPartBlock && CellState.IsSecondaryPart(state))
                ? BlockModelWriter.AddRuled<TUvs>(chunk, cell, block, static (own, other, offset) => FaceGeneration.Array2DMesher.Connects(own, other, offset))
                : BlockModelWriter.AddDecor<TUvs>(chunk, cell, block);
        if (isDecorOnly || block.shape is not (BlockShape.Plant or BlockShape.SeaPlant or BlockShape.Fire))
            return false;
        var isEmissive = block.light != 0;
        BlockModelWriter.AddPlanes<TUvs>(chunk, cell, block.shape == BlockShape.Fire ? FaceUtil.Fire6Faces : FaceUtil.PlantFaces, block, state, isEmissive);
        // The plant shares its cell with water, whose faces are added here one by one. A side is
        // left out if the cell in front is missing, the liquid face is hidden or it points towards
        // a submerged model.
        if (block.shape == BlockShape.SeaPlant && LiquidSurface.IsAroundSeaPlantDrawn(chunk.position + ChunkCells.LocalPositionOf(cell)))
            for (var side = 0; side < 6; side++)
                if (candidates.GetFace(cell, side) is { Front.IsMissing: false } face && FlatFaceRules.IsLiquidFaceVisible(face) && !candidates.IsTowardsSubmergedModel(face))
                    BlockModelWriter.AddPlanes<TUvs>(chunk, cell, [FaceUtil.SeaPlantFaces[PlantPlaneCount + side]], BlockDataBase.Instance.water, state, isEmissive);
        return true;
    }
}
