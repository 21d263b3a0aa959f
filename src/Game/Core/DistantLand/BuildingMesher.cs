/*
 * Turns a box of BuildingCells into textured, lit geometry and appends it to a ChunkMesh. Add puts
 * its arguments into fields that the other methods read, then draws cube faces in six directions,
 * crossed plant planes and models, in that order. For cubes, AddFaces packs a slice of cells into
 * one number per face, and MergeFaces joins matching neighbors into larger quads, which AddQuad
 * unpacks and emits. Models skip that path: AddModel copies their vertices, leaving out small and
 * hidden triangles. Light and hidden sides are judged from neighboring cells, including those one
 * step outside the box.
 */
namespace Tamberlyn.Game;

/// <summary>Draws <see cref="BuildingCells"/> as loaded chunks are drawn: with the same textures, models, shades and light. Use one instance per thread.</summary>
sealed class BuildingMesher
{
    /// <summary>A mesh with more stays unfinished, and is not shown. A hostile world, or a guest who fills the sky with beds, could otherwise fill the computer's memory.</summary>
    public const int MaxVertices = 100_000;

    /// <summary>
    /// A face is one ulong: four corners of 10 bits in bits 0 to 39, the state from bit 40, the
    /// block from bit 44, and GroundFace at bit 60. So the state must fit in four bits and the
    /// block in sixteen. Within a corner, bits 0 to 3 are sunlight, 4 to 7 lamplight, and the upper
    /// two go to GetLightValue as its second argument.
    /// </summary>
    const int StateShift = 40, BlockShift = 44, CornerBits = 10;

    const ulong CornerMask = (1 << CornerBits) - 1;

    /// <summary>In a row of steps, one model is stretched over so many blocks, a divisor of the width of a column. Its texture must still look right.</summary>
    const int MaxRowLength = 4;

    /// <summary>The bit of faces on the surface of the natural ground.</summary>
    const ulong GroundFace = 1UL << 60;

    static readonly MeshPass[] passes = [MeshPass.Left, MeshPass.Right, MeshPass.Bottom, MeshPass.Top, MeshPass.Back, MeshPass.Front];
    /// <summary>
    /// The order sets the bits of the mask from GetConnections: 1, 2, 4 and 8. Reordering them
    /// would make SelectRuledModel receive a different mask for the same neighbors.
    /// </summary>
    static readonly Vector3Int[] connections = [Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back];

    /// <summary>The sunlight and lamplight of a corner, from 0 to 1.</summary>
    readonly Vector2[] brightness = [.. Enumerable.Range(0, 1 << CornerBits).Select(static corner =>
        new Vector2(LightGeneration.GetLightValue(corner & 15, corner >> 8), LightGeneration.GetLightValue(corner >> 4 & 15, corner >> 8)))];

    /// <summary>One slice of the box: the light of the four corners in the low bits, then the state and the block.</summary>
    ulong[] faces = [];

    /// <summary>The number of each of a model's vertices in the mesh, or -1.</summary>
    int[] newVertices = [];

    /// <summary>
    /// Set by Add and valid only while it runs; Add clears the cells and the mesh at its end, so no
    /// other method may be called outside it.
    /// </summary>
    BuildingCells cells = null!;
    ChunkMesh mesh = null!;
    Vector3Int first, size;
    byte[] flags = [];
    BuildingDetail detail = BuildingDetail.Near;

    /// <summary>
    /// Tested between slices of faces and rows of models, not at each vertex, so a mesh can end
    /// above the limit by what the last slice or row added.
    /// </summary>
    bool IsFull => mesh.vertices.Count > MaxVertices;

    /// <summary>Adds a part of the cells to a mesh, whose origin is the first of them. One more cell on each side must exist.</summary>
    public void Add(BuildingCells source, Vector3Int firstCell, Vector3Int cellCount, BuildingDetail targetDetail, ChunkMesh target)
    {
        (cells, first, size, detail, mesh, flags) = (source, firstCell, cellCount, targetDetail, target, BlockMeshFlags.Table);
        foreach (var pass in passes)
            AddFaces(pass);
        AddPlants(MeshPass.Front);
        AddPlants(MeshPass.Right);
        AddModels();
        (cells, mesh) = (null!, null!);
    }

    /// <summary>
    /// Collects one slice at a time along the pass's axis, since only faces in the same plane can
    /// become one quad.
    /// </summary>
    void AddFaces(MeshPass pass)
    {
        var (forward, outer, inner) = (Measure(pass.Forward), Measure(pass.Outer), Measure(pass.Inner));
        // The buffer only grows and keeps old values. That does no harm, because each entry in use
        // is written again before MergeFaces reads it.
        if (faces.Length < outer.Count * inner.Count)
            faces = new ulong[outer.Count * inner.Count];
        // Forward points along the positive axis in both directions of a pass, so the step to the
        // cell that a face looks at needs its sign here.
        var front = pass.IsPositive ? forward.Step : -forward.Step;
        for (var slice = 0; slice < forward.Count && !IsFull; slice++)
        {
            var hasFaces = false;
            // Only the outermost slice of a side, not of the top or bottom, looks out of the model
            // into a room that continues in the loaded chunk beside it.
            var closesRooms = detail.ClosesRooms && pass.Axis != 1 && slice == (pass.IsPositive ? forward.Count - 1 : 0);
            for (var i = 0; i < outer.Count; i++)
            {
                var index = cells.IndexOf(first) + slice * forward.Step + i * outer.Step;
                // The |= doesn't short-circuit, so GetFace fills the whole slice even after a face
                // was found. A skipped entry would keep a face of an earlier slice.
                for (var j = 0; j < inner.Count; j++, index += inner.Step)
                    hasFaces |= (faces[i * inner.Count + j] = GetFace(pass, index, index + front, outer.Step, inner.Step, closesRooms)) != 0;
            }
            if (hasFaces)
                MergeFaces(pass, slice, outer.Count, inner.Count);
        }

        (int Count, int Step) Measure(Vector3 axis) =>
            axis.X > 0 ? (size.X, cells.StepX) : axis.Y > 0 ? (size.Y, cells.StepY) : (size.Z, 1);
    }

    /// <summary>Returns 0 if the face can't be seen.</summary>
    ulong GetFace(MeshPass pass, int index, int front, int outer, int inner, bool closesRooms)
    {
        var block = cells.GetBlock(index);
        if (block == BlockDataBase.AirID || (flags[block] & BlockMeshFlags.Faceless) != 0)
            return 0;
        // A room's cells are filled with the floor's block, so the tests below could take this
        // face for a covered one. It gets the light of the room cell in front, alike at all
        // corners, and no state.
        if (closesRooms && cells.IsRoom(front) && (flags[block] & BlockMeshFlags.Opaque) != 0)
            return GetEvenFace(block, cells.GetLight(front));
        // Between two opaque cubes nothing shows. A half block leaves part of the side open, so
        // both cells must be whole.
        if ((flags[block] & flags[cells.GetBlock(front)] & BlockMeshFlags.Opaque) != 0 && !IsHalf(index) && !IsHalf(front))
            return 0;
        if (!IsVisible(pass, index, front))
            return 0;
        // The corners of the quad, in the order of its vertices.
        var (a, b, c, d) = pass.IsPositive
            ? (GetCorner(outer, -inner), GetCorner(outer, inner), GetCorner(-outer, inner), GetCorner(-outer, -inner))
            : (GetCorner(-outer, -inner), GetCorner(-outer, inner), GetCorner(outer, inner), GetCorner(outer, -inner));
        // The order of the corners is that of v0 to v3 in AddQuad, and GetCorner and
        // GetCornerPosition rely on it too. Change them together.
        return a | b << CornerBits | c << 2 * CornerBits | d << 3 * CornerBits
            | (ulong)(cells.GetState(index) & CellState.ShapeMask) << StateShift | (ulong)block << BlockShift
            | (pass.Side == Face.BlockSide.Top && cells.IsGround(index) ? GroundFace : 0);

        // Mixes the four cells that meet at the corner in the layer in front of the face. At the
        // edge of the box, these lie one cell outside it.
        ulong GetCorner(int edge0, int edge1) => ArrayLight.Mix(GetLight(front), GetLight(front + edge0), GetLight(front + edge1), GetLight(front + edge0 + edge1));
    }

    /// <summary>Returns a face with the same light at all corners.</summary>
    static ulong GetEvenFace(ushort block, ulong light) => light | light << CornerBits | light << 2 * CornerBits | light << 3 * CornerBits | (ulong)block << BlockShift;

    /// <summary>Adds one of the two crossed planes of crops and garden flowers, merged along their rows.</summary>
    void AddPlants(MeshPass pass)
    {
        var (outer, outerStep) = pass.Axis == 0 ? (size.Z, 1) : (size.X, cells.StepX);
        var (forward, forwardStep) = pass.Axis == 0 ? (size.X, cells.StepX) : (size.Z, 1);
        for (var y = 0; y < size.Y; y++)
            for (var slice = 0; slice < forward; slice++)
                for (var i = 0; i < outer; i++)
                {
                    var index = cells.IndexOf(first) + y * cells.StepY + slice * forwardStep + i * outerStep;
                    var (block, light) = (cells.GetBlock(index), cells.GetLight(index));
                    if ((flags[block] & BlockMeshFlags.Plant) == 0)
                        continue;
                    // A row grows only along the outer axis, and only over the same block with
                    // exactly the same light, because the quad has one light for all corners.
                    var width = 1;
                    while (i + width < outer && cells.GetBlock(index + width * outerStep) == block && cells.GetLight(index + width * outerStep) == light)
                        width++;
                    // For a positive pass, AddQuad takes off half a block and adds a whole one
                    // along Forward. With the half taken off here, the plane goes through the
                    // middle of the cell.
                    AddQuad(pass, GetEvenFace(block, light), pass.Forward * (slice - 0.5f) + pass.Outer * i + Vector3.UnitY * y, width, 1);
                    // The loop adds the last one: for plants at 3, 4 and 5 the width is 3, i
                    // becomes 5, and the search goes on at 6.
                    i += width - 1;
                }
    }

    bool IsVisible(MeshPass pass, int index, int front)
    {
        var (block, other) = (cells.GetBlock(index), cells.GetBlock(front));
        // Liquids show only their surface, and only below air.
        if (BlockDataBase.Get(block) is { type: BlockType.Liquid })
            return pass.Side == Face.BlockSide.Top && other == BlockDataBase.AirID;
        var (isHalf, isUpper) = (IsHalf(index), CellState.IsUpper(cells.GetState(index)));
        // A half block in front can't cover a whole side. The top of a lower half and the bottom
        // of an upper half lie in the middle of their own cell, so no neighbor covers them.
        if (IsHalf(front) || isHalf && pass.Side == (isUpper ? Face.BlockSide.Bottom : Face.BlockSide.Top))
            return true;
        if (other == BuildingCells.Ground)
            return false;
        // The table has one row of PairStride entries per block. A larger number in front would
        // read from another block's row, so such a face counts as visible.
        return other >= FaceUtil.PairStride || (FaceUtil.DrawFaceBitmask[block * FaceUtil.PairStride + other] & FacePair.DrawFullFull) != 0;
    }

    /// <summary>
    /// The state means a half only for blocks that can be one, so the flag is tested as well.
    /// </summary>
    bool IsHalf(int index) => (flags[cells.GetBlock(index)] & BlockMeshFlags.CanBeHalf) != 0 && CellState.IsHalf(cells.GetState(index));

    /// <summary>In the format of <see cref="LightCells"/>.</summary>
    uint GetLight(int index)
    {
        var (block, light) = (cells.GetBlock(index), (uint)cells.GetLight(index));
        // Moves lamplight from bits 4 to 7 up to bits 8 to 11: 0xA7, sunlight 7 and lamplight 10,
        // becomes 0xA07. Half blocks let light through even if their block otherwise stops it.
        return block == BuildingCells.Ground || (flags[block] & BlockMeshFlags.BlocksLight) != 0 && !IsHalf(index) ? LightCells.Blocked : light & 15 | light >> 4 << 8;
    }

    /// <summary>
    /// Greedy: from the first face left, it grows along the inner axis as far as it can, then
    /// widens that whole strip along the outer axis.
    /// </summary>
    void MergeFaces(MeshPass pass, int slice, int outerCount, int innerCount)
    {
        for (var i = 0; i < outerCount; i++)
            for (var j = 0; j < innerCount; j++)
            {
                var start = i * innerCount + j;
                var face = faces[start];
                if (face == 0)
                    continue;
                // On the sides of a half block the inner axis points up, and AddQuad makes the
                // quad half a block high, so such faces may merge only sideways. The axis is
                // tested first because top faces can carry GroundFace, which would end up above
                // the block's number here.
                var isHalf = pass.Axis != 1 && IsHalf((int)(face >> BlockShift), (int)(face >> StateShift));
                var height = 1;
                while (!isHalf && j + height < innerCount && CanMerge(pass, start, 1, height + 1, innerCount))
                    height++;
                var width = 1;
                while (i + width < outerCount && CanMerge(pass, start, width + 1, height, innerCount))
                    width++;
                AddQuad(pass, Merge(pass, start, width, height, innerCount), pass.Forward * slice + pass.Outer * i + pass.Inner * j, width, height);
                // Zero marks the merged faces as done, so the loops pass over them and no face is
                // drawn twice.
                for (var k = 0; k < width; k++)
                    faces.AsSpan(start + k * innerCount, height).Clear();
            }
    }

    /// <summary>Whether a rectangle of faces can be one quad: they are alike, and the light changes evenly between its corners.</summary>
    bool CanMerge(MeshPass pass, int start, int width, int height, int innerCount)
    {
        var areEqual = true;
        for (var i = 0; i < width; i++)
            foreach (var face in faces.AsSpan(start + i * innerCount, height))
            {
                // Compares block, state and GroundFace at once, so natural ground doesn't merge
                // with the same block placed elsewhere.
                if (face >> StateShift != faces[start] >> StateShift)
                    return false;
                areEqual &= face == faces[start];
            }
        if (areEqual)
            return true;
        // The quad will blend the light of its four outer corners. The loop compares that blend
        // with the true light at each corner of each face. Example: brightness 0.2, 0.5 and 0.6
        // along a width of 2 gives 0.4 in the middle, an error of 0.1. That is too much for
        // BuildingDetail.Near with 0.04, but not for Far with 0.12.
        var merged = Merge(pass, start, width, height, innerCount);
        for (var i = 0; i < width; i++)
            for (var j = 0; j < height; j++)
                for (var corner = 0; corner < 4; corner++)
                {
                    var (outer, inner) = GetCornerPosition(pass, corner);
                    var (x, y) = ((i + outer) / (float)width, (j + inner) / (float)height);
                    var light = Vector2.Lerp(Vector2.Lerp(GetLight(merged, 0, 0), GetLight(merged, 0, 1), y), Vector2.Lerp(GetLight(merged, 1, 0), GetLight(merged, 1, 1), y), x);
                    var difference = Vector2.Abs(light - brightness[faces[start + i * innerCount + j] >> corner * CornerBits & CornerMask]);
                    if (Math.Max(difference.X, difference.Y) > detail.MaxLightError)
                        return false;
                }
        return true;

        Vector2 GetLight(ulong face, int outer, int inner) => brightness[face >> GetCorner(pass, outer, inner) * CornerBits & CornerMask];
    }

    /// <summary>Returns a face with the light of a rectangle's corners.</summary>
    ulong Merge(MeshPass pass, int start, int width, int height, int innerCount)
    {
        var merged = faces[start] >> StateShift << StateShift;
        for (var corner = 0; corner < 4; corner++)
        {
            var (outer, inner) = GetCornerPosition(pass, corner);
            // Takes each corner from the face at that end of the rectangle; the bits keep their
            // place. With width 3, height 2 and innerCount 16, the far corner comes from start + 2
            // * 16 + 1.
            merged |= faces[start + outer * (width - 1) * innerCount + inner * (height - 1)] & CornerMask << corner * CornerBits;
        }
        return merged;
    }

    /// <summary>The number of the corner at an end of each axis, in the order of <see cref="GetFace"/>.</summary>
    static int GetCorner(MeshPass pass, int outer, int inner) => outer == 1 == pass.IsPositive ? inner : 3 - inner;

    /// <summary>
    /// The inverse of GetCorner. For a positive pass, corners 0 to 3 are at (1, 0), (1, 1), (0, 1)
    /// and (0, 0); for a negative one at (0, 0), (0, 1), (1, 1) and (1, 0).
    /// </summary>
    static (int Outer, int Inner) GetCornerPosition(MeshPass pass, int corner) => (corner < 2 == pass.IsPositive ? 1 : 0, corner is 1 or 2 ? 1 : 0);

    bool IsHalf(int block, int state) => (flags[block] & BlockMeshFlags.CanBeHalf) != 0 && CellState.IsHalf(state);

    void AddQuad(MeshPass pass, ulong face, Vector3 cell, float width, float height)
    {
        // The cast to ushort drops GroundFace, which lies just above the block.
        var (block, state) = ((ushort)(face >> BlockShift), (byte)(face >> StateShift & CellState.ShapeMask));
        // Cells are centered on whole coordinates, so a cell begins half a block before its
        // position. Faces of a positive pass lie on its far side.
        var origin = cell - new Vector3(0.5f) + (pass.IsPositive ? pass.Forward : Vector3.Zero);
        if (BlockDataBase.Get(block) is { type: BlockType.Liquid })
            origin.Y -= 0.1f;
        else if (IsHalf(block, state))
        {
            var isUpper = CellState.IsUpper(state);
            if (pass.Axis != 1)
                height = 0.5f;
            // Example: the cell at height 3 reaches from 2.5 to 3.5. The top of a lower half moves
            // down from 3.5 to 3, while the bottom and the sides of an upper half start at 3
            // instead of 2.5.
            if (pass.Side == Face.BlockSide.Top ? !isUpper : isUpper)
                origin.Y += pass.Side == Face.BlockSide.Top ? -0.5f : 0.5f;
        }
        var (across, up) = (pass.Outer * width, pass.Inner * height);
        var quad = new Chunk.CoolQuad { sizeX = width, sizeY = height, faceId = (int)pass.Side, blockId = block, rotation = state };
        (quad.v0, quad.v1, quad.v2, quad.v3) = pass.IsPositive
            ? (origin + across, origin + across + up, origin + up, origin)
            : (origin, origin + up, origin + up + across, origin + across);
        (quad.sun1, quad.block1) = GetBrightness(face);
        (quad.sun2, quad.block2) = GetBrightness(face >> CornerBits);
        (quad.sun3, quad.block3) = GetBrightness(face >> 2 * CornerBits);
        (quad.sun4, quad.block4) = GetBrightness(face >> 3 * CornerBits);
        if (mesh.IsArray2D)
            FaceUtil.BuildQuadsArray2DCoolGreedy(quad, BlockDataBase.blockDb[block]!, mesh);
        else
            FaceUtil.BuildQuadsCoolGreedy(quad, BlockDataBase.blockDb[block]!, mesh);
        // Marks natural ground in the red channel. This relies on the builder having just added
        // the quad's four colors at the end of the list.
        if ((face & GroundFace) != 0)
            foreach (ref var color in mesh.colors.Last(4))
                color = color with { R = 1 };
    }

    (float Sun, float Block) GetBrightness(ulong corner) => (brightness[corner & CornerMask].X, brightness[corner & CornerMask].Y);

    /// <summary>Adds steps, fences, doors and the like.</summary>
    void AddModels()
    {
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y && !IsFull; y++)
                for (var z = 0; z < size.Z; z++)
                {
                    var local = new Vector3Int(x, y, z);
                    var index = cells.IndexOf(first + local);
                    if (cells.GetBlock(index) is not (BlockDataBase.AirID or BuildingCells.Ground) and var id && (flags[id] & BlockMeshFlags.Decor) != 0 && BlockDataBase.Get(id) is { } block)
                        AddModel(local, index, block);
                }
    }

    void AddModel(Vector3Int local, int index, BlockData block)
    {
        var state = cells.GetState(index);
        // Steps form rows along x when unturned or turned by half, otherwise along z.
        var step = CellState.GetQuarterTurns(state) % 2 == 0 ? cells.StepX : 1;
        var position = step == 1 ? local.Z : local.X;
        var isInRow = block.collider == BlockCollider.Step;
        // The model of an earlier cell already covers this one. Rows break at multiples of
        // MaxRowLength: like steps at 2 to 9 become models at 2, 4 and 8 with lengths 2, 4 and 2.
        // Position 0 always starts a row, so nothing depends on a cell outside the mesh.
        if (isInRow && position % MaxRowLength > 0 && IsAlike(index, index - step))
            return;
        // Of a block with several parts, only the primary one draws the model; otherwise it would
        // appear once for each part.
        if (ChunkCustomMesh.Find(block.id) is not { } models || block.isPartBlock && CellState.IsSecondaryPart(state))
            return;
        // Ruled models are chosen, and turned, by their neighbors; the others by their own state.
        var (model, quarterTurns) = models.Tiles is null
            ? (BlockModelWriter.SelectModel(models, block, state), CellState.GetQuarterTurns(state))
            : BlockModelWriter.SelectRuledModel(models, GetConnections(index, block));
        if (model is null)
            return;
        var length = 1;
        // Compares with the first cell, while the test above compares with the previous one. Both
        // find the same rows, since IsAlike checks only for equal values.
        while (isInRow && (position + length) % MaxRowLength > 0 && position + length < (step == 1 ? size.Z : size.X) && IsAlike(index, index + length * step))
            length++;
        AddModel(local, index, model, quarterTurns, length, step);
    }

    bool IsAlike(int index, int other) =>
        cells.GetBlock(index) == cells.GetBlock(other) && cells.GetState(index) == cells.GetState(other) && GetLightStep(cells.GetLight(index)) == GetLightStep(cells.GetLight(other));

    /// <summary>Equal for light that looks nearly the same.</summary>
    static int GetLightStep(byte light)
    {
        // Maps a light level to a coarser step, finer where it is bright: 9 and 10 both give 2,
        // but 13 and 14 differ. Sunlight and lamplight stay apart in the low and high four bits,
        // so 0xE9 gives 0x52.
        ReadOnlySpan<byte> steps = [0, 0, 0, 0, 0, 0, 1, 1, 1, 2, 2, 3, 3, 4, 5, 5];
        return steps[light & 15] | steps[light >> 4] << 4;
    }

    /// <summary>Adds the faces that can be seen from afar.</summary>
    /// <param name="local">The position of the model in the mesh.</param>
    /// <param name="index">The index of its cell.</param>
    /// <param name="model">The model.</param>
    /// <param name="quarterTurns">Its rotation.</param>
    /// <param name="length">The number of models in a row that one model stands for, such as the steps of a roof. It is stretched.</param>
    /// <param name="step">The step to the next cell of the row.</param>
    void AddModel(Vector3Int local, int index, CustomMeshData model, int quarterTurns, int length, int step)
    {
        var light = cells.GetLight(index);
        // The whole model, even a stretched row, has the light of its first cell: sunlight in
        // blue, lamplight in alpha. Red stays 0, as only natural ground sets it.
        var color = new Color(0, 0, LightGeneration.LightValues[light & 15], LightGeneration.LightValues[light >> 4]);
        if (newVertices.Length < model.verticies.Length)
            newVertices = new int[model.verticies.Length];
        // The array is reused between models, and numbers left from the last one would point to
        // that model's vertices.
        Array.Fill(newVertices, -1, 0, model.verticies.Length);
        for (var i = 0; i + 2 < model.triangles.Length; i += 3)
        {
            var triangle = model.triangles.AsSpan(i, 3);
            // Measured before stretching. A right triangle with legs of 0.25 and 0.5 has an area
            // of 0.0625, so it stays in Near and is left out in Far.
            if (GetArea(model, triangle) < detail.MinTriangleArea)
                continue;
            var isHidden = true;
            // One triangle stands for the whole row, so it may go only if it is hidden in each of
            // its cells.
            for (var j = 0; j < length && isHidden; j++)
                isHidden = IsHidden(model, triangle, quarterTurns, index + j * step);
            if (isHidden)
                continue;
            foreach (var source in triangle)
            {
                // Triangles share vertices, so each is added on first use only. Those of left out
                // triangles never reach the mesh.
                if (newVertices[source] < 0)
                {
                    newVertices[source] = mesh.vertices.Count;
                    var position = ChunkCustomMesh.RotateQuarterTurns(model.verticies[source], quarterTurns);
                    // Stretches from the low edge of the first cell: with a length of 4, -0.5
                    // stays and 0.5 becomes 3.5, the far edge of the fourth cell.
                    if (step == 1)
                        position.Z = (position.Z + 0.5f) * length - 0.5f;
                    else
                        position.X = (position.X + 0.5f) * length - 0.5f;
                    mesh.vertices.Add(position + local);
                    mesh.normals.Add(ChunkCustomMesh.RotateQuarterTurns(model.normals[source], quarterTurns));
                    mesh.colors.Add(color);
                    if (mesh.IsArray2D)
                        mesh.uvs2D.Add(new(model.uvs[source], 0));
                    else
                        mesh.uvs.Add(model.uvs[source]);
                }
                mesh.trianglesDecor.Add(newVertices[source]);
            }
        }
    }

    /// <summary>Whether a face points down, or touches a cube or another model of the same kind.</summary>
    bool IsHidden(CustomMeshData model, ReadOnlySpan<int> triangle, int quarterTurns, int index)
    {
        const float Border = 0.49f;
        var normal = ChunkCustomMesh.RotateQuarterTurns(model.normals[triangle[0]], quarterTurns);
        var side = Vector3Int.Round(normal);
        // A slanted normal rounds to more than one axis and has no single neighbor to test: (0,
        // 0.7, 0.7) becomes (0, 1, 1) and stays, while (0, -0.7, 0.7) points down and is hidden.
        if (side.Y < 0 || side.LengthSquared != 1)
            return side.Y < 0;
        // A neighbor covers the triangle only if all of it lies at the border of the cell, 0.5
        // from the center. Border leaves a little room for inexact vertices.
        foreach (var vertex in triangle)
            if (Vector3.Dot(ChunkCustomMesh.RotateQuarterTurns(model.verticies[vertex], quarterTurns), normal) < Border)
                return false;
        // IndexOf is linear, so it also turns a direction, even a negative one, into a step
        // between indices.
        var front = index + cells.IndexOf(side);
        return GetLight(front) == LightCells.Blocked || cells.GetBlock(front) == cells.GetBlock(index) && cells.GetState(front) == cells.GetState(index);
    }

    static float GetArea(CustomMeshData model, ReadOnlySpan<int> triangle)
    {
        var corner = model.verticies[triangle[0]];
        // The length of the cross product is the area of the parallelogram, twice that of the
        // triangle.
        return Vector3.Cross(model.verticies[triangle[1]] - corner, model.verticies[triangle[2]] - corner).Length() / 2;
    }

    int GetConnections(int index, BlockData block)
    {
        var mask = 0;
        // Neighbors connect by category, so different blocks can join. With matches only at Left
        // and Right, bits 0 and 2, the mask is 1 + 4 = 5.
        for (var i = 0; i < connections.Length; i++)
            if (BlockDataBase.Get(cells.GetBlock(index + cells.IndexOf(connections[i]))) is { } other && other.ruledCategory == block.ruledCategory)
                mask |= 1 << i;
        return mask;
    }
}
