namespace Tamberlyn.Game;

public static partial class BlockUtil
{
    /// <summary>Follows a ray through the cells of the world, one at a time and without end. A walker can be used again with <see cref="Init"/>.</summary>
    public sealed class BlockWalker
    {
        /// <summary>Stands for an axis that the ray doesn't move along.</summary>
        const float Never = 99999;

        public RaySimple raySimple;
        public Vector3 walkerPos;
        public bool isMoveX, isMoveY, isMoveZ;

        // Along the ray: where the last border was crossed on each axis, from there to the next one, and across a whole cell.
        public float totalMagX, totalMagY, totalMagZ;
        public float currentMagnitudeX, currentMagnitudeY, currentMagnitudeZ;
        public float magnitudeX, magnitudeY, magnitudeZ;

        /// <summary>How far along the ray the last step was.</summary>
        public float minMagnitude;
        public Vector3Int move;

        /// <summary>The origin, moved by whole cells.</summary>
        public Vector3 pos;

        public struct RaySimple
        {
            public Vector3 origin;
            public Vector3 dir;
        }

        /// <param name="isExact">Players see where they aim, so their rays meet the very cell; see <see cref="Measure"/> for the others.</param>
        public void Init(Vector3 origin, Vector3 direction, bool isExact = false)
        {
            walkerPos = pos = origin;
            raySimple = new RaySimple { origin = origin, dir = direction };
            (isMoveX, isMoveY, isMoveZ) = (direction.X != 0, direction.Y != 0, direction.Z != 0);
            move = new Vector3Int(Math.Sign(direction.X), Math.Sign(direction.Y), Math.Sign(direction.Z));
            (magnitudeX, currentMagnitudeX) = Measure(origin.X, direction.X, direction, isExact);
            (magnitudeY, currentMagnitudeY) = Measure(origin.Y, direction.Y, direction, isExact);
            (magnitudeZ, currentMagnitudeZ) = Measure(origin.Z, direction.Z, direction, isExact);
            totalMagX = totalMagY = totalMagZ = 0;
            minMagnitude = Never;
        }

        /// <summary>Goes on to the next cell. Where the ray meets an edge it takes x before y before z.</summary>
        public Vector3Int MakeStep()
        {
            var x = isMoveX ? totalMagX + currentMagnitudeX : Never;
            var y = isMoveY ? totalMagY + currentMagnitudeY : Never;
            var z = isMoveZ ? totalMagZ + currentMagnitudeZ : Never;
            minMagnitude = Math.Min(Math.Min(Never, x), Math.Min(y, z));
            if (x == minMagnitude)
                (totalMagX, currentMagnitudeX, pos.X) = (totalMagX + currentMagnitudeX, magnitudeX, pos.X + move.X);
            else if (y == minMagnitude)
                (totalMagY, currentMagnitudeY, pos.Y) = (totalMagY + currentMagnitudeY, magnitudeY, pos.Y + move.Y);
            else if (z == minMagnitude)
                (totalMagZ, currentMagnitudeZ, pos.Z) = (totalMagZ + currentMagnitudeZ, magnitudeZ, pos.Z + move.Z);
            return Vector3Int.Truncate(pos + new Vector3(0.5f));
        }

        /// <summary>
        /// The way across a cell and to the first border. Villagers and animals rely on the cells that come out, so backwards too
        /// the first part of the way is what remains to the far side.
        /// </summary>
        static (float Cell, float First) Measure(float origin, float step, Vector3 direction, bool isExact)
        {
            if (step == 0)
                return default;
            var cell = (direction / step).Length();
            var rest = 1 - (origin + 0.5f) % 1;
            return (cell, (step > 0 ? rest : isExact ? 1 - rest : rest % 1) * cell);
        }
    }
}
