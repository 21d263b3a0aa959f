/*
 * Turns the packed faces of one pass into quads appended to the quad buffer. MergeFaces takes the
 * lowest set bit of a mask row, grows a run along the inner axis, widens it row by row, clears the
 * covered bits and passes the rectangle to AddQuad, which adds geometry and light. StoreFace must
 * have filled the faces and masks with the same pass; merging leaves all masks zero for the next
 * one.
 */
namespace Tamberlyn.World;

sealed partial class CoolGreedyMesh<TCorner>
{
    /// <summary>Merges equal faces into quads, slice by slice: first as far as possible along the inner axis, then along the outer one.</summary>
    void MergeFaces(MeshPass pass, bool isPlants)
    {
        for (var slice = 0; slice < 16; slice++)
            for (var outer = 0; outer < 16; outer++)
                while (faceMasks[slice * 16 + outer] is not 0 and var row)
                {
                    var inner = BitOperations.TrailingZeroCount((uint)row);
                    var face = faces[slice * 256 + outer * 16 + inner];
                    var (block, state) = ((int)(face >> BlockShift), (int)(face >> StateShift & CellState.ShapeMask));
                    var isHalf = IsHalf(block, state);
                    // Side faces of half blocks are 0.5 high along y, the inner axis there, so a
                    // stacked run would cover the gaps between them.
                    var height = isHalf && pass.Axis != 1 ? 1 : CountEqualFaces(slice * 256 + outer * 16 + inner, row >> inner, face);
                    // Subtraction binds tighter than the shift: height 3 at inner 2 gives 7 << 2,
                    // bits 2 to 4.
                    var mask = (ushort)((1 << height) - 1 << inner);
                    faceMasks[slice * 16 + outer] &= (ushort)~mask;
                    var width = 1;
                    while (outer + width < 16 && CanMergeRow(slice * 16 + outer + width, inner, height, mask, face))
                        faceMasks[slice * 16 + outer + width++] &= (ushort)~mask;
                    AddQuad(pass, face, isHalf ? BlockShape.Half : BlockDataBase.blockShapes[block], isPlants, pass.Inner * inner + pass.Outer * outer + pass.Forward * slice, width, height);
                }
    }

    /// <summary>The number of consecutive equal faces starting at the index.</summary>
    int CountEqualFaces(int index, int row, ulong face)
    {
        var height = 1;
        // Bits from 16 up are zero, so the run ends before the index leaves the row.
        while ((row >> height & 1) != 0 && faces[index + height] == face)
            height++;
        return height;
    }

    bool CanMergeRow(int row, int inner, int height, int mask, ulong face)
    {
        // Entries without a set bit can hold faces of an earlier pass, so equal values alone prove
        // nothing.
        if ((faceMasks[row] & mask) != mask)
            return false;
        foreach (var other in faces.AsSpan(row * 16 + inner, height))
            if (other != face)
                return false;
        return true;
    }

    void AddQuad(MeshPass pass, ulong face, BlockShape shape, bool isPlant, Vector3 cell, int width, int height)
    {
        if (shape is BlockShape.Custom or BlockShape.Fire || shape is BlockShape.Plant or BlockShape.SeaPlant && !isPlant)
            return;
        // Must come before the ref is taken, or the writes would go to the discarded array.
        if (quadCount == quads.Length)
            Array.Resize(ref quads, quadCount * 2);
        ref var quad = ref quads[quadCount++];
        quad.sizeX = width;
        quad.sizeY = height;
        quad.faceId = (int)pass.Side;
        quad.blockId = (ushort)(face >> BlockShift);
        quad.rotation = shape == BlockShape.Water && (TCorner.IgnoresWaterState || pass.Axis == 1) ? (byte)0 : (byte)(face >> StateShift & CellState.ShapeMask);
        SetVertices(pass, ref quad, shape, cell);
        SetLight(face, out quad.sun1, out quad.block1);
        SetLight(face >> 10, out quad.sun2, out quad.block2);
        SetLight(face >> 20, out quad.sun3, out quad.block3);
        SetLight(face >> 30, out quad.sun4, out quad.block4);
    }

    static void SetVertices(MeshPass pass, ref Chunk.CoolQuad quad, BlockShape shape, Vector3 cell)
    {
        var origin = cell - new Vector3(0.5f);
        switch (shape)
        {
            case BlockShape.Water:
                origin.Y = cell.Y - 0.6f;
                break;
            case BlockShape.Plant or BlockShape.SeaPlant:
                origin += pass.Forward * 0.5f;
                break;
            case BlockShape.Half:
                // For a lower half at y 4, the top pass visits cell 5: origin 4.5 drops to 4.0,
                // the block's middle.
                var isUpper = CellState.IsUpper(quad.rotation);
                if (pass.Axis != 1)
                    quad.sizeY = 0.5f;
                // A lower half ends in the middle of its cell, an upper one begins there.
                if (pass.Side == Face.BlockSide.Top ? !isUpper : isUpper)
                    origin.Y += pass.Side == Face.BlockSide.Top ? -0.5f : 0.5f;
                break;
        }
        var (across, up) = (pass.Outer * quad.sizeX, pass.Inner * quad.sizeY);
        // The order flips with the normal to keep the winding, and must match the corner numbers
        // in MeshPass, which assign light to vertices.
        if (pass.IsPositive)
            (quad.v0, quad.v1, quad.v2, quad.v3) = (origin + across, origin + across + up, origin + up, origin);
        else
            (quad.v0, quad.v1, quad.v2, quad.v3) = (origin, origin + up, origin + up + across, origin + across);
    }

    /// <summary>
    /// Reads only the low 10 bits, so callers just shift: 0x25F gives sun 15, block 5, occlusion 2.
    /// </summary>
    static void SetLight(ulong corner, out float sun, out float block)
    {
        var occlusion = (int)(corner >> 8 & 3);
        sun = LightGeneration.GetLightValue((int)(corner & 15), occlusion);
        block = LightGeneration.GetLightValue((int)(corner >> 4 & 15), occlusion);
    }
}
