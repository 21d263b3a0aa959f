/*
 * Turns one box of cells into quads and model triangles. Add stores the source, the box and the
 * target in fields that the other methods share, then goes through six face directions: AddFaces
 * packs the visible faces of a slice into numbers, MergeFaces joins equal neighbors into
 * rectangles, and AddQuad unpacks them into vertices. Cells of one block's width also get plants
 * and models, and posts come last. AddPost and AddPlants pack their own numbers for AddQuad, while
 * AddModel writes vertices directly.
 */
namespace Tamberlyn.Game;

/// <summary>Draws <see cref="BuildingCells"/> as loaded chunks are drawn: with the same textures, models, shades and light. Use one instance per thread.</summary>
sealed class BuildingMesher
{
    /// <summary>
    /// Four corners of 10 bits take bits 0 to 39, the state has the four bits from 40, and the
    /// block the 16 from 44. A wider corner or state would run into the next value.
    /// </summary>
    const int StateShift = 40, BlockShift = 44, CornerBits = 10;

    /// <summary>The bit of faces on the surface of the natural ground.</summary>
    const ulong GroundFace = 1UL << 60;

    static readonly MeshPass[] passes = [MeshPass.Left, MeshPass.Right, MeshPass.Bottom, MeshPass.Top, MeshPass.Back, MeshPass.Front];
    static readonly Vector3Int[] connections = [Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back];

    /// <summary>One slice of the box. Equal values merge: corner light in the low bits, then the state and the block.</summary>
    ulong[] faces = [];

    /// <summary>The number of each of a model's vertices in the mesh, or -1.</summary>
    int[] newVertices = [];

    BuildingCells cells = null!;
    ChunkMesh mesh = null!;
    Vector3Int first, size;
    /// <summary>
    /// Blocks per cell along X and Z; the height of a cell is one block at any width. AddPost sets
    /// it to 1 for a while.
    /// </summary>
    float cellWidth;
    byte[] flags = [];

    /// <summary>Adds a part of the cells to a mesh, whose origin is the first of them. One more cell on each side must exist.</summary>
    public void Add(BuildingCells source, Vector3Int firstCell, Vector3Int cellCount, ChunkMesh target)
    {
        (cells, first, size, mesh, flags, cellWidth) = (source, firstCell, cellCount, target, BlockMeshFlags.Table, source.CellWidth);
        foreach (var pass in passes)
            AddFaces(pass);
        // Plants and models are one block wide and AddModel does not scale positions, so they fit
        // just cells of that width.
        if (source.CellWidth == 1)
        {
            AddPlants(MeshPass.Front);
            AddPlants(MeshPass.Right);
            AddModels();
        }
        foreach (var post in source.Posts)
            AddPost(post);
        (cells, mesh) = (null!, null!);
    }

    /// <summary>
    /// The buffer holds one slice, outer times inner, and needs no clearing between slices, since
    /// GetFace writes a value for each cell, 0 included.
    /// </summary>
    void AddFaces(MeshPass pass)
    {
        var (forward, outer, inner) = (Measure(pass.Forward), Measure(pass.Outer), Measure(pass.Inner));
        if (faces.Length < outer.Count * inner.Count)
            faces = new ulong[outer.Count * inner.Count];
        var front = pass.IsPositive ? forward.Step : -forward.Step;
        for (var slice = 0; slice < forward.Count; slice++)
        {
            var hasFaces = false;
            for (var i = 0; i < outer.Count; i++)
            {
                var index = cells.IndexOf(first) + slice * forward.Step + i * outer.Step;
                for (var j = 0; j < inner.Count; j++, index += inner.Step)
                    hasFaces |= (faces[i * inner.Count + j] = GetFace(pass, index, index + front, outer.Step, inner.Step)) != 0;
            }
            if (hasFaces)
                MergeFaces(pass, slice, outer.Count, inner.Count);
        }

        (int Count, int Step) Measure(Vector3 axis) =>
            axis.X > 0 ? (size.X, cells.StepX) : axis.Y > 0 ? (size.Y, cells.StepY) : (size.Z, 1);
    }

    /// <summary>Returns 0 if the face can't be seen.</summary>
    ulong GetFace(MeshPass pass, int index, int front, int outer, int inner)
    {
        var block = cells.GetBlock(index);
        // Two full opaque cubes hide the face between them. A half block on either side may leave
        // a part of it open, so that case goes on to IsVisible.
        if (block == BlockDataBase.AirID || (flags[block] & BlockMeshFlags.Faceless) != 0 || (flags[block] & flags[cells.GetBlock(front)] & BlockMeshFlags.Opaque) != 0 && !IsHalf(index) && !IsHalf(front))
            return 0;
        if (!IsVisible(pass, index, front))
            return 0;
        // The corners of the quad, in the order of its vertices.
        var (a, b, c, d) = pass.IsPositive
            ? (GetCorner(outer, -inner), GetCorner(outer, inner), GetCorner(-outer, inner), GetCorner(-outer, -inner))
            : (GetCorner(-outer, -inner), GetCorner(-outer, inner), GetCorner(outer, inner), GetCorner(outer, -inner));
        // Merging compares this whole number, so faces join only if their corners, shape, block
        // and ground bit agree.
        return a | b << CornerBits | c << 2 * CornerBits | d << 3 * CornerBits
            | (ulong)(cells.GetState(index) & CellState.ShapeMask) << StateShift | (ulong)block << BlockShift
            | (pass.Side == Face.BlockSide.Top && cells.IsGround(index) ? GroundFace : 0);

        // Mixes the light of the four cells in front of the face that meet at this corner; edge0
        // and edge1 are signed index steps. At the border of the box this reads the extra cells,
        // diagonal ones included.
        ulong GetCorner(int edge0, int edge1) => ArrayLight.Mix(GetLight(front), GetLight(front + edge0), GetLight(front + edge1), GetLight(front + edge0 + edge1));
    }

    /// <summary>
    /// Post positions count blocks, while first and size count cells. A post belongs to the box
    /// that contains its lowest cell, so adjoining boxes don't draw it twice, and it may rise above
    /// the top of that box.
    /// </summary>
    void AddPost(BuildingCells.Post post)
    {
        var width = (int)cellWidth;
        var cell = new Vector3Int(post.Position.X / width, post.Position.Y, post.Position.Z / width);
        var local = cell - first;
        if (local.X < 0 || local.Y < 0 || local.Z < 0 || local.X >= size.X || local.Y >= size.Y || local.Z >= size.Z)
            return;
        var index = cells.IndexOf(cell);
        var top = index + (post.Height - 1) * cells.StepY;
        // The corner of the cube, as for other faces.
        var position = post.Position - new Vector3Int(first.X * width, first.Y, first.Z * width);
        // Centers the post in its block: a width of 0.375 leaves 0.3125 on both sides.
        var inset = (1 - post.Width) / 2;
        // The quads below are measured in blocks already, so AddQuad must not widen them. The old
        // width returns after the loop.
        cellWidth = 1;
        foreach (var pass in passes)
        {
            if (pass.Side == Face.BlockSide.Bottom || pass.Side == Face.BlockSide.Top && cells.GetBlock(top + cells.StepY) != BlockDataBase.AirID)
                continue;
            // One light value serves a whole face: the top cell's for the top, the middle cell's
            // for the sides. Its bits 8 and 9 are zero, so GetBrightness finds no occlusion.
            var light = (ulong)cells.GetLight(pass.Side == Face.BlockSide.Top ? top : index + post.Height / 2 * cells.StepY);
            var face = light | light << CornerBits | light << 2 * CornerBits | light << 3 * CornerBits | (ulong)post.Block << BlockShift;
            var origin = position + (pass.Outer + pass.Inner) * inset;
            // The sides move inward by the inset, to 0.3125 and 0.6875 of the block in the example
            // above. They take the Y of the base, because the shift along Inner would lift them.
            if (pass.Axis == 1)
                AddQuad(pass, face, origin + Vector3.UnitY * (post.Height - 1), post.Width, post.Width);
            else
                AddQuad(pass, face, (origin + pass.Forward * (pass.IsPositive ? -inset : inset)) with { Y = position.Y }, post.Width, post.Height);
        }
        cellWidth = width;
    }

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
                    var width = 1;
                    // A row grows while block and light stay the same, as its quad has one light
                    // for the four corners. The jump at the end of the loop skips the cells it
                    // covers.
                    while (i + width < outer && cells.GetBlock(index + width * outerStep) == block && cells.GetLight(index + width * outerStep) == light)
                        width++;
                    var corner = (ulong)light;
                    // AddQuad moves positive faces one cell forward, so the half step back puts
                    // the plane through the middle of the cell: for slice 2 it lies at 2.
                    AddQuad(pass, corner | corner << CornerBits | corner << 2 * CornerBits | corner << 3 * CornerBits | (ulong)block << BlockShift,
                        pass.Forward * (slice - 0.5f) + pass.Outer * i + Vector3.UnitY * y, width, 1);
                    i += width - 1;
                }
    }

    bool IsVisible(MeshPass pass, int index, int front)
    {
        var (block, other) = (cells.GetBlock(index), cells.GetBlock(front));
        if (BlockDataBase.Get(block) is { type: BlockType.Liquid })
            return pass.Side == Face.BlockSide.Top && other == BlockDataBase.AirID;
        var (isHalf, isUpper) = (IsHalf(index), CellState.IsUpper(cells.GetState(index)));
        // The flat side of a half block lies in the middle of its cell, where no neighbor covers
        // it. This comes before the tests below, which would treat both blocks as full.
        if (IsHalf(front) || isHalf && pass.Side == (isUpper ? Face.BlockSide.Bottom : Face.BlockSide.Top))
            return true;
        if (other == BuildingCells.Ground)
            return false;
        // The table has PairStride entries per block. A neighbor with a higher ID has none, so the
        // face is drawn.
        return other >= FaceUtil.PairStride || (FaceUtil.DrawFaceBitmask[block * FaceUtil.PairStride + other] & FacePair.DrawFullFull) != 0;
    }

    bool IsHalf(int index) => (flags[cells.GetBlock(index)] & BlockMeshFlags.CanBeHalf) != 0 && CellState.IsHalf(cells.GetState(index));

    /// <summary>In the format of <see cref="LightCells"/>.</summary>
    uint GetLight(int index)
    {
        var (block, light) = (cells.GetBlock(index), (uint)cells.GetLight(index));
        // Moves the lamp light from bits 4 to 7 up to bits 8 to 11: 0x5F becomes 0x50F. IsHidden
        // relies on Blocked, too, to recognize cells that cover a model's face.
        return block == BuildingCells.Ground || (flags[block] & BlockMeshFlags.BlocksLight) != 0 && !IsHalf(index) ? LightCells.Blocked : light & 15 | light >> 4 << 8;
    }

    /// <summary>
    /// Extends the first face left in the slice along Inner, then along Outer as long as the whole
    /// next strip is equal. For a wall 3 wide and 2 high of one value, height becomes 2, then width
    /// 3, and one quad replaces six. Clearing the covered cells keeps the loop from drawing them
    /// again.
    /// </summary>
    void MergeFaces(MeshPass pass, int slice, int outerCount, int innerCount)
    {
        for (var i = 0; i < outerCount; i++)
            for (var j = 0; j < innerCount; j++)
            {
                var face = faces[i * innerCount + j];
                if (face == 0)
                    continue;
                // The side of a half block fills half of the cell's height, so two above each
                // other have a gap between them and must stay separate. Along Outer they may still
                // merge.
                var isHalf = pass.Axis != 1 && IsHalf((int)(face >> BlockShift), (int)(face >> StateShift));
                var height = 1;
                while (!isHalf && j + height < innerCount && faces[i * innerCount + j + height] == face)
                    height++;
                var width = 1;
                while (i + width < outerCount && !faces.AsSpan((i + width) * innerCount + j, height).ContainsAnyExcept(face))
                    width++;
                for (var k = 0; k < width; k++)
                    faces.AsSpan((i + k) * innerCount + j, height).Clear();
                AddQuad(pass, face, pass.Forward * slice + pass.Outer * i + pass.Inner * j, width, height);
            }
    }

    bool IsHalf(int block, int state) => (flags[block] & BlockMeshFlags.CanBeHalf) != 0 && CellState.IsHalf(state);

    void AddQuad(MeshPass pass, ulong face, Vector3 cell, float width, float height)
    {
        var (block, state) = ((ushort)(face >> BlockShift), (byte)(face >> StateShift & CellState.ShapeMask));
        // Cells are centered on whole numbers, so cell 3 spans 2.5 to 3.5. Positive faces lie on
        // the far side.
        var origin = cell - new Vector3(0.5f) + (pass.IsPositive ? pass.Forward : Vector3.Zero);
        if (BlockDataBase.Get(block) is { type: BlockType.Liquid })
            origin.Y -= 0.1f;
        else if (IsHalf(block, state))
        {
            var isUpper = CellState.IsUpper(state);
            if (pass.Axis != 1)
                height = 0.5f;
            // A lower half in the cell at Y 3 spans 2.5 to 3, so its top drops by 0.5. An upper
            // half spans 3 to 3.5, so its bottom and sides rise by 0.5.
            if (pass.Side == Face.BlockSide.Top ? !isUpper : isUpper)
                origin.Y += pass.Side == Face.BlockSide.Top ? -0.5f : 0.5f;
        }
        var (across, up) = (pass.Outer * width, pass.Inner * height);
        // The vertices follow the order in which GetFace packed the corners, which differs between
        // positive and negative passes. Changing one place alone would put the light on the wrong
        // corners.
        var quad = new Chunk.CoolQuad { sizeX = width, sizeY = height, faceId = (int)pass.Side, blockId = block, rotation = state };
        (quad.v0, quad.v1, quad.v2, quad.v3) = pass.IsPositive
            ? (origin + across, origin + across + up, origin + up, origin)
            : (origin, origin + up, origin + up + across, origin + across);
        if (cellWidth > 1)
            Widen(ref quad, pass);
        (quad.sun1, quad.block1) = GetBrightness(face);
        (quad.sun2, quad.block2) = GetBrightness(face >> CornerBits);
        (quad.sun3, quad.block3) = GetBrightness(face >> 2 * CornerBits);
        (quad.sun4, quad.block4) = GetBrightness(face >> 3 * CornerBits);
        if (mesh.IsArray2D)
            FaceUtil.BuildQuadsArray2DCoolGreedy(quad, BlockDataBase.blockDb[block]!, mesh);
        else
            FaceUtil.BuildQuadsCoolGreedy(quad, BlockDataBase.blockDb[block]!, mesh);
        // Red marks the natural ground. This must follow the builder call, when the last four
        // colors are those of this quad.
        if ((face & GroundFace) != 0)
            foreach (ref var color in mesh.colors.Last(4))
                color = color with { R = 1 };
    }

    void Widen(ref Chunk.CoolQuad quad, MeshPass pass)
    {
        // With a width of 2, cell 0 spans -1 to 1 after scaling and -0.5 to 1.5 after the offset,
        // which is where blocks 0 and 1 lie.
        var (scale, offset) = (new Vector3(cellWidth, 1, cellWidth), new Vector3(cellWidth - 1, 0, cellWidth - 1) / 2);
        (quad.v0, quad.v1, quad.v2, quad.v3) = (quad.v0 * scale + offset, quad.v1 * scale + offset, quad.v2 * scale + offset, quad.v3 * scale + offset);
        quad.sizeX *= cellWidth;
        // Inner is horizontal for tops and bottoms; on the sides it is the height, which wide
        // cells keep.
        if (pass.Axis == 1)
            quad.sizeY *= cellWidth;
    }

    /// <summary>
    /// A corner has sunlight in bits 0 to 3, lamp light in 4 to 7 and occlusion in 8 and 9: 0x15F
    /// means sun 15, lamp 5, occlusion 1. Higher bits are masked off, so callers just shift.
    /// </summary>
    static (float Sun, float Block) GetBrightness(ulong corner)
    {
        var occlusion = (int)(corner >> 8 & 3);
        return (LightGeneration.GetLightValue((int)(corner & 15), occlusion), LightGeneration.GetLightValue((int)(corner >> 4 & 15), occlusion));
    }

    /// <summary>Adds steps, fences, doors and the like.</summary>
    void AddModels()
    {
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y; y++)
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
        // An even number of quarter turns makes a row run along X, an odd one along Z, whose index
        // step is 1.
        var step = CellState.GetQuarterTurns(state) % 2 == 0 ? cells.StepX : 1;
        var position = step == 1 ? local.Z : local.X;
        var isInRow = block.collider == BlockCollider.Step;
        // The first cell of a row has drawn this one already. At position 0 a row starts anew,
        // since the cell before it is outside the box.
        if (isInRow && position > 0 && IsAlike(index, index - step))
            return;
        if (ChunkCustomMesh.Find(block.id) is not { } models || block.isPartBlock && CellState.IsSecondaryPart(state))
            return;
        var (model, quarterTurns) = models.Tiles is null
            ? (BlockModelWriter.SelectModel(models, block, state), CellState.GetQuarterTurns(state))
            : BlockModelWriter.SelectRuledModel(models, GetConnections(index, block));
        if (model is null)
            return;
        var length = 1;
        // Three alike steps at X 2, 3 and 4 become one model at 2 with length 3. A row ends with
        // the box.
        while (isInRow && position + length < (step == 1 ? size.Z : size.X) && IsAlike(index, index + length * step))
            length++;
        AddModel(local, index, model, quarterTurns, length, step);
    }

    /// <summary>
    /// Light has to match as well, because a stretched model gets a single color.
    /// </summary>
    bool IsAlike(int index, int other) =>
        cells.GetBlock(index) == cells.GetBlock(other) && cells.GetState(index) == cells.GetState(other) && cells.GetLight(index) == cells.GetLight(other);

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
        // Blue holds the sunlight and alpha the lamp light. Red stays 0, so models don't count as
        // ground.
        var color = new Color(0, 0, LightGeneration.LightValues[light & 15], LightGeneration.LightValues[light >> 4]);
        if (newVertices.Length < model.verticies.Length)
            newVertices = new int[model.verticies.Length];
        // The buffer may still hold the numbers of the previous model, which would point to the
        // wrong vertices.
        Array.Fill(newVertices, -1, 0, model.verticies.Length);
        for (var i = 0; i + 2 < model.triangles.Length; i += 3)
        {
            var triangle = model.triangles.AsSpan(i, 3);
            var isHidden = true;
            // One triangle stands for the whole row, so a single cell in which it can be seen is
            // enough to draw it.
            for (var j = 0; j < length && isHidden; j++)
                isHidden = IsHidden(model, triangle, quarterTurns, index + j * step);
            if (isHidden)
                continue;
            foreach (var source in triangle)
            {
                if (newVertices[source] < 0)
                {
                    newVertices[source] = mesh.vertices.Count;
                    var position = ChunkCustomMesh.RotateQuarterTurns(model.verticies[source], quarterTurns);
                    // The near edge stays at -0.5; with length 3 the far edge moves from 0.5 to
                    // 2.5, the end of the third cell.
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
        // A slanted normal such as (0.7, 0.7, 0) rounds to (1, 1, 0), whose squared length is 2.
        // Such a face lies against no neighbor, so it stays unless it points down.
        if (side.Y < 0 || side.LengthSquared != 1)
            return side.Y < 0;
        // The border of a cell is 0.5 from its center. A triangle with a vertex further inside
        // doesn't lie flat against the neighbor and is kept.
        foreach (var vertex in triangle)
            if (Vector3.Dot(ChunkCustomMesh.RotateQuarterTurns(model.verticies[vertex], quarterTurns), normal) < Border)
                return false;
        var front = index + cells.IndexOf(side);
        return GetLight(front) == LightCells.Blocked || cells.GetBlock(front) == cells.GetBlock(index) && cells.GetState(front) == cells.GetState(index);
    }

    /// <summary>
    /// Sets bit i if the neighbor in direction i of connections has the same ruled category:
    /// matches at Left and Right give 1 | 4 = 5. The order of connections therefore decides which
    /// model SelectRuledModel picks.
    /// </summary>
    int GetConnections(int index, BlockData block)
    {
        var mask = 0;
        for (var i = 0; i < connections.Length; i++)
            if (BlockDataBase.Get(cells.GetBlock(index + cells.IndexOf(connections[i]))) is { } other && other.ruledCategory == block.ruledCategory)
                mask |= 1 << i;
        return mask;
    }
}
