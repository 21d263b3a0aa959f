namespace Tamberlyn.World;

public static partial class PhysicSap
{
    public sealed partial class CalcCollision
    {
        /// <summary>The solid block assumed outside the loaded world.</summary>
        const byte UnknownBlock = 7;

        /// <summary>The width of a fence that stands alone, in blocks.</summary>
        const float PostWidth = 0.3f;

        static readonly BoxShape _CachedSource = new();

        /// <summary>The collider type that results from the cell's block and state, and the state byte.</summary>
        /// <param name="isCalcPassable">Also return colliders for passable blocks.</param>
        public static (BlockCollider Kind, byte State) GetColliderAndRotation(int x, int y, int z, bool isCalcPassable, ushort defaultBlock)
        {
            var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlinCollider(x, y, z, defaultBlock);
            if (BlockDataBase.Get(id) is not { collider: not BlockCollider.None } block || !isCalcPassable && block.passability == BlockPassability.Passable)
                return (BlockCollider.None, 0);
            var isUpper = CellState.IsUpper(state);
            var isAlternate = CellState.IsHalf(state) || CellState.IsOpen(state);
            var kind = (block.collider, isAlternate, isUpper) switch
            {
                (BlockCollider.Block, true, false) => (int)BlockCollider.HalfBlock,
                (BlockCollider.Block, true, true) => BlockColliderInternal.HALF_BLOCK_INVERSE,
                (BlockCollider.Gate, true, _) => BlockColliderInternal.GATE_OPENED,
                (BlockCollider.Hatch, true, false) => BlockColliderInternal.HATCH_DOWN_OPENED,
                (BlockCollider.Hatch, true, true) => BlockColliderInternal.HATCH_UP_OPENED,
                (BlockCollider.Door, true, _) => BlockColliderInternal.DOOR_OPENED,
                (BlockCollider.Hatch, false, true) => BlockColliderInternal.HATCH_UP_CLOSED,
                (BlockCollider.Torch, false, false) => BlockColliderInternal.TORCH_ATTACHED,
                var (own, _, _) => (int)own,
            };
            return ((BlockCollider)kind, state);
        }

        /// <summary>Appends the boxes of one cell.</summary>
        public static void GetBoxShape(List<BoxShapeStruct> results, int x, int y, int z, bool isCalcPassable, byte defaultBlock)
        {
            var (kind, state) = GetColliderAndRotation(x, y, z, isCalcPassable, defaultBlock);
            if (kind == BlockCollider.Fence)
                AddFence(results, x, y, z, state);
            else if (kind != BlockCollider.None)
                GetBoxShape(results, kind, x, y, z, (byte)CellState.GetQuarterTurns(state));
        }

        /// <summary>Appends the boxes that a collider type would have in the cell.</summary>
        public static void GetBoxShape(List<BoxShapeStruct> results, BlockCollider collider, int x, int y, int z, byte rotation)
        {
            if ((uint)collider >= ColliderTypeCount || _StaticColliders[(int)collider, CellState.GetQuarterTurns(rotation)] is not { } boxes)
                return;
            var cell = new Vector3Int(x, y, z);
            foreach (var box in boxes)
                results.Add(new BoxShapeStruct { blockPos = cell, posCenter = box.posCenter + cell, posCorner = box.posCorner + cell, fullSize = box.FullSize });
        }

        /// <summary>Fences that connect to their neighbors are rendered along those connections regardless of their state, so their colliders follow them too.</summary>
        static void AddFence(List<BoxShapeStruct> results, int x, int y, int z, byte state)
        {
            var own = BlockProvider.GetDataIgnorePerlinCollider(x, y, z);
            var isConnected = own is { isRuled: true };
            var isAlongX = isConnected && (ConnectsTo(1, 0) || ConnectsTo(-1, 0));
            var isAlongZ = isConnected && (ConnectsTo(0, 1) || ConnectsTo(0, -1));
            if (isConnected && !isAlongX && !isAlongZ)
                AddPost(results, new(x, y, z));
            else if (!isAlongZ || isAlongX)
                GetBoxShape(results, BlockCollider.Fence, x, y, z, isConnected ? (byte)0 : (byte)CellState.GetQuarterTurns(state));
            if (isAlongZ)
                GetBoxShape(results, BlockCollider.Fence, x, y, z, 1);

            bool ConnectsTo(int stepX, int stepZ) => BlockProvider.GetData(x + stepX, y, z + stepZ)?.ruledCategory == own!.ruledCategory;
        }

        static void AddPost(List<BoxShapeStruct> results, Vector3Int cell)
        {
            var (center, size) = (cell + new Vector3(0, 0.25f, 0), new Vector3(PostWidth, 1.5f, PostWidth));
            results.Add(new BoxShapeStruct { blockPos = cell, posCenter = center, posCorner = center - size / 2, fullSize = size });
        }

        /// <summary>Replaces the list's content by the boxes of one cell.</summary>
        public static void GetBoxShapeBlockColliders(List<BoxShapeStruct> cachedResult, Vector3Int blockPos, bool isCalcPassable)
        {
            cachedResult.Clear();
            GetBoxShape(cachedResult, blockPos.X, blockPos.Y, blockPos.Z, isCalcPassable, UnknownBlock);
        }

        /// <summary>Appends the boxes of all cells within the source's swept bounds.</summary>
        /// <param name="isAddDownCheck">Extend the bounds half a block downwards.</param>
        public static void GetBoxShapeBlockColliders(List<BoxShapeStruct> resultOut, BoxShape source, bool isAddDownCheck, bool isCalcPassable, byte defaultBlock)
        {
            var (min, max) = GetMinMaxBroadphase(source);
            if (isAddDownCheck)
                min.Y -= 0.5f;
            var (from, to) = (Vector3Int.CellOf(min), Vector3Int.CellOf(max));
            for (var x = from.X; x <= to.X; x++)
                for (var y = from.Y; y <= to.Y; y++)
                    for (var z = from.Z; z <= to.Z; z++)
                        GetBoxShape(resultOut, x, y, z, isCalcPassable, defaultBlock);
        }

        /// <summary>The swept bounds of a box over its displacement.</summary>
        public static (Vector3 Min, Vector3 Max) GetMinMaxBroadphase(BoxShape source) => (GetMinBroadphase(source), GetMaxBroadphase(source));

        public static Vector3 GetMinBroadphase(BoxShape source) => source.posCorner + Vector3.Min(source.velocity, Vector3.Zero);

        public static Vector3 GetMaxBroadphase(BoxShape source) => source.posCorner + source.FullSize + Vector3.Max(source.velocity, Vector3.Zero);
    }
}
