namespace Tamberlyn.World;

public static partial class BlockUtil
{
    /// <summary>Voxel ray traversal (DDA), one cell per step with no distance limit. Reusable through <see cref="Init"/>.</summary>
    public sealed partial class BlockWalker
    {
        /// <summary>The distance used for an axis that the ray is parallel to.</summary>
        const float InfiniteDistance = 99999;

        public RaySimple raySimple;
        public Vector3 walkerPos;
        public bool isMoveX, isMoveY, isMoveZ;

        // Distances along the ray, per axis: to the last cell boundary crossed, from there to the next boundary, and across a whole cell.
        public float totalMagX, totalMagY, totalMagZ;
        public float currentMagnitudeX, currentMagnitudeY, currentMagnitudeZ;
        public float magnitudeX, magnitudeY, magnitudeZ;

        /// <summary>Distance along the ray of the last step.</summary>
        public float minMagnitude;
        public Vector3Int move;

        /// <summary>The ray origin, offset by the whole cells stepped so far.</summary>
        public Vector3 pos;

        public partial struct RaySimple
        {
            public Vector3 origin;
            public Vector3 dir;
        }

        /// <param name="isExact">True for player aiming, which must hit the exact cell. See <see cref="GetAxisDistances"/> for the inexact mode.</param>
        public void Init(Vector3 origin, Vector3 direction, bool isExact = false)
        {
            walkerPos = pos = origin;
            raySimple = new RaySimple { origin = origin, dir = direction };
            (isMoveX, isMoveY, isMoveZ) = (direction.X != 0, direction.Y != 0, direction.Z != 0);
            move = new Vector3Int(Math.Sign(direction.X), Math.Sign(direction.Y), Math.Sign(direction.Z));
            (magnitudeX, currentMagnitudeX) = GetAxisDistances(origin.X, direction.X, direction, isExact);
            (magnitudeY, currentMagnitudeY) = GetAxisDistances(origin.Y, direction.Y, direction, isExact);
            (magnitudeZ, currentMagnitudeZ) = GetAxisDistances(origin.Z, direction.Z, direction, isExact);
            totalMagX = totalMagY = totalMagZ = 0;
            minMagnitude = InfiniteDistance;
        }

        /// <summary>Advances to the next cell. Ties are resolved in the order x, y, z.</summary>
        public Vector3Int MakeStep()
        {
            var x = isMoveX ? totalMagX + currentMagnitudeX : InfiniteDistance;
            var y = isMoveY ? totalMagY + currentMagnitudeY : InfiniteDistance;
            var z = isMoveZ ? totalMagZ + currentMagnitudeZ : InfiniteDistance;
            minMagnitude = Math.Min(Math.Min(InfiniteDistance, x), Math.Min(y, z));
            if (x == minMagnitude)
                (totalMagX, currentMagnitudeX, pos.X) = (totalMagX + currentMagnitudeX, magnitudeX, pos.X + move.X);
            else if (y == minMagnitude)
                (totalMagY, currentMagnitudeY, pos.Y) = (totalMagY + currentMagnitudeY, magnitudeY, pos.Y + move.Y);
            else if (z == minMagnitude)
                (totalMagZ, currentMagnitudeZ, pos.Z) = (totalMagZ + currentMagnitudeZ, magnitudeZ, pos.Z + move.Z);
            return Vector3Int.Truncate(pos + new Vector3(0.5f));
        }

        /// <summary>
        /// Distance along the ray across one cell and to the first boundary. In inexact mode the first distance is measured to the cell's
        /// positive boundary even when the ray points the other way; villager and animal AI depend on the resulting cells.
        /// </summary>
        static (float Cell, float First) GetAxisDistances(float origin, float step, Vector3 direction, bool isExact)
        {
            if (step == 0)
                return default;
            var cell = (direction / step).Length();
            var remainder = 1 - (origin + 0.5f) % 1;
            return (cell, (step > 0 ? remainder : isExact ? 1 - remainder : remainder % 1) * cell);
        }
    }
}
