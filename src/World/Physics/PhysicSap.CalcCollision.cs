using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Tamberlyn.World;

public static partial class PhysicSap
{
    /// <summary>
    /// Swept AABB solver: moves a box against block colliders, sliding along obstacles and stepping up onto low ones.
    /// Reuse one instance and call <see cref="Set"/> before each move. Main thread only.
    /// </summary>
    public sealed partial class CalcCollision
    {
        public const int Reflect = 0;
        public const int Push = 1;
        public const int Slide = 2;

        const int MaxPasses = 4;

        /// <summary>Fraction of the displacement by which the box stops short of an obstacle.</summary>
        const float CollisionTimeMargin = 0.002f;

        /// <summary>Penetration up to this depth is rounding error and counts as contact. A box that is in deeper can move out freely.</summary>
        const float SkinWidth = 0.001f;

        /// <summary>Shorter horizontal displacements are treated as zero.</summary>
        const float MinHorizontalMove = 0.005f;

        readonly BoxShape broadphasebox = new();
        readonly BoxShape passResult = new();
        readonly List<BoxShapeStruct> nearbyBoxes = [];

        // Per-axis entry and exit times for the target being tested.
        Vector3 entry = Vector3.Zero;
        Vector3 exit = Vector3.Zero;

        /// <summary>The moving box. The solver moves it in place.</summary>
        public BoxShape source;
        public List<BoxShapeStruct> targets;

        /// <summary><see cref="Reflect"/>, <see cref="Push"/> or <see cref="Slide"/>; only sliding climbs steps.</summary>
        public int type;

        public bool isHasCollision;
        public bool isHitLeft;
        public bool isHitRight;
        public bool isHitDown;
        public bool isHitTop;
        public bool isHitBack;
        public bool isHitForward;

        /// <summary>The box after the move; its velocity is the remaining displacement.</summary>
        public BoxShape resultBox;

        /// <summary>The input velocity, with every axis that collided set to 0.</summary>
        public Vector3 resultVelocity;

        /// <summary>Fraction of the last pass's displacement before the collision, 0 to 1.</summary>
        public float collisionTime;

        /// <summary>Normal of the last pass's collision, or zero.</summary>
        public Vector3 hitNormal;
        public Vector3 collisionCornerPos;
        public Vector3 collisionCenterPos;
        public Vector3 firstCollisionCenterPos;
        public Vector3 firstCollisionCornerPos;

        public CalcCollision(BoxShape source, List<BoxShapeStruct> targets, int type) => Set(source, targets, type);

        [MemberNotNull(nameof(source), nameof(targets), nameof(resultBox))]
        public void Set(BoxShape source, List<BoxShapeStruct> targets, int type)
        {
            this.source = source;
            this.targets = targets;
            this.type = type;
            resultBox = passResult;
            isHasCollision = isHitLeft = isHitRight = isHitDown = isHitTop = isHitBack = isHitForward = false;
            resultVelocity = hitNormal = default;
            collisionTime = 0;
            collisionCornerPos = collisionCenterPos = firstCollisionCenterPos = firstCollisionCornerPos = default;
        }

        /// <summary>Resolves the whole move, in up to <see cref="MaxPasses"/> passes.</summary>
        public void GetCompleteCollisionPos()
        {
            isHasCollision = false;
            if (source.velocity.X * source.velocity.X + source.velocity.Z * source.velocity.Z < MinHorizontalMove * MinHorizontalMove)
                source.velocity = new Vector3(0, source.velocity.Y, 0);
            resultVelocity = source.velocity;
            for (var pass = 0; pass < MaxPasses; pass++)
            {
                GetStepCollisionPos();
                source.velocity = resultBox.velocity;
                source.posCorner = resultBox.posCorner;
                source.UpdatePosCenter();
                MarkHits();
                if (pass == 0)
                    (firstCollisionCenterPos, firstCollisionCornerPos) = (collisionCenterPos, collisionCornerPos);
                if (collisionTime >= 1)
                    break;
                isHasCollision = true;
            }
            resultBox = source;
        }

        /// <summary>One pass: moves up to the first obstacle and applies the collision response.</summary>
        public void GetStepCollisionPos()
        {
            resultBox = passResult;
            source.InitPosCorner();
            var broad = GetBroadphaseBox(source);
            resultBox.FullSize = source.FullSize;
            var hasHit = FindFirstHit(broad, out var obstacle, out var clearance);
            collisionCornerPos = source.posCorner + source.velocity * collisionTime;
            collisionCenterPos = collisionCornerPos + source.FullSize * 0.5f;
            var remaining = source.velocity * (1 - collisionTime);
            resultBox.posCorner = collisionCornerPos;
            switch (type)
            {
                case Reflect:
                    resultBox.velocity = remaining * (Vector3.One - 2 * Vector3.Abs(hitNormal));
                    resultBox.posCorner += resultBox.velocity;
                    break;
                case Push:
                    resultBox.velocity = hitNormal * MathF.Sign(Vector3.Dot(source.velocity, hitNormal)) * remaining.Length();
                    resultBox.posCorner += resultBox.velocity;
                    break;
                default:
                    resultBox.velocity = remaining * (Vector3.One - Vector3.Abs(hitNormal));
                    if (hasHit && clearance >= 0 && TryStepUp(obstacle))
                        resultBox.velocity = remaining with { Y = 0 };
                    break;
            }
            resultBox.UpdatePosCenter();
            source.UpdatePosCenter();
        }

        /// <summary>The swept bounds of the box. The returned instance is reused.</summary>
        public BoxShape GetBroadphaseBox(BoxShape b)
        {
            broadphasebox.posCorner = GetMinBroadphase(b);
            broadphasebox.FullSize = b.FullSize + Vector3.Abs(b.velocity);
            return broadphasebox;
        }

        /// <summary>Whether the boxes overlap. Touching does not count.</summary>
        public static bool BroadphaseAABBCheck(BoxShape b1, in BoxShapeStruct b2)
        {
            var (min1, max1) = (b1.posCorner, b1.posCorner + b1.FullSize);
            var (min2, max2) = (b2.posCorner, b2.posCorner + b2.fullSize);
            return min2.X < max1.X && min1.X < max2.X && min2.Y < max1.Y && min1.Y < max2.Y && min2.Z < max1.Z && min1.Z < max2.Z;
        }

        /// <summary>Time of impact with the target as a fraction of the displacement, or 1 for no hit. Sets <see cref="hitNormal"/>.</summary>
        public float SweptAABB(in BoxShapeStruct target)
        {
            for (var axis = 0; axis < 3; axis++)
                ComputeAxisTimes(target, axis);
            hitNormal = default;
            var entryTime = MathF.Max(entry.X, MathF.Max(entry.Y, entry.Z));
            var exitTime = MathF.Min(exit.X, MathF.Min(exit.Y, exit.Z));
            if (entryTime > exitTime || entryTime is < 0 or > 1)
                return 1;
            var side = entry.X > entry.Z && entry.X > entry.Y ? 0 : entry.Z > entry.Y ? 2 : 1;
            hitNormal[side] = source.velocity[side] > 0 ? -1 : 1;
            return entryTime;
        }

        /// <summary>Whether the box touches or overlaps the collider, and the collider's block is solid.</summary>
        public static bool IsIntersectColliderBlock(BoxShape my, in BoxShapeStruct their) => IsIntersectColliderBlock(my.posCenter, my.FullSize, their);

        public static bool IsIntersectColliderBlock(Vector3 posCenter, Vector3 size, in BoxShapeStruct their)
        {
            var delta = Vector3.Abs(posCenter - their.posCenter);
            var limit = (size + their.fullSize) * 0.5f;
            return delta.Y <= limit.Y && delta.X <= limit.X && delta.Z <= limit.Z && IsSolid(their.blockPos);
        }

        internal static bool IsSolid(Vector3Int cell) =>
            BlockDataBase.Get(BlockProvider.GetIgnorePerlinCollider(cell)) is { passability: BlockPassability.NotPassable };

        /// <summary>Computes the entry and exit times on one axis.</summary>
        void ComputeAxisTimes(in BoxShapeStruct target, int axis)
        {
            var (sourceMin, delta) = (source.posCorner[axis], source.velocity[axis]);
            var toFar = target.posCorner[axis] + target.fullSize[axis] - sourceMin;
            var toNear = target.posCorner[axis] - (sourceMin + source.FullSize[axis]);
            if (delta == 0)
            {
                (entry[axis], exit[axis]) = (float.NegativeInfinity, float.PositiveInfinity);
                return;
            }
            var (entryDistance, exitDistance) = delta > 0 ? (toNear, toFar) : (toFar, toNear);
            if (MathF.Abs(entryDistance) < SkinWidth && entryDistance * delta < 0)
                entryDistance = 0;
            (entry[axis], exit[axis]) = (entryDistance / delta, exitDistance / delta);
        }

        /// <summary>Finds the earliest collision. Sets <see cref="hitNormal"/> and <see cref="collisionTime"/>.</summary>
        /// <param name="clearance">Max step height minus the height of the tallest nearby obstacle; negative if that is too tall to step onto.</param>
        bool FindFirstHit(BoxShape broad, out BoxShapeStruct first, out float clearance)
        {
            first = default;
            clearance = float.MaxValue;
            var best = 1f;
            var normal = Vector3.Zero;
            foreach (ref readonly var target in CollectionsMarshal.AsSpan(targets))
            {
                if (!BroadphaseAABBCheck(broad, target))
                    continue;
                var time = SweptAABB(target);
                // Ignore obstacles that the box already overlaps.
                if (entry is { X: < 0, Y: < 0, Z: < 0 })
                    continue;
                clearance = MathF.Min(clearance, source.posCorner.Y + _HeightStepValue - (target.posCorner.Y + target.fullSize.Y));
                if (time >= best)
                    continue;
                (best, normal, first) = (time, hitNormal, target);
            }
            hitNormal = normal;
            collisionTime = best < 1 ? MathF.Max(best - CollisionTimeMargin, 0) : 1;
            return best < 1;
        }

        /// <summary>Lifts the box onto a low obstacle if there is room for it.</summary>
        bool TryStepUp(in BoxShapeStruct obstacle)
        {
            if (!_IsUseHeightStep || hitNormal.Y != 0 || MathF.Abs(resultBox.velocity.Y) > 0.01f)
                return false;
            var lifted = collisionCornerPos with { Y = obstacle.posCorner.Y + obstacle.fullSize.Y + 1e-5f };
            if (!IsFree(lifted - hitNormal * 0.01f) || !IsFree(lifted))
                return false;
            resultBox.posCorner = lifted;
            hitNormal = default;
            isHitDown = true;
            resultVelocity.Y = 0;
            return true;
        }

        bool IsFree(Vector3 corner)
        {
            broadphasebox.posCorner = corner + new Vector3(SkinWidth);
            broadphasebox.FullSize = source.FullSize - new Vector3(SkinWidth * 2);
            nearbyBoxes.Clear();
            GetBoxShapeBlockColliders(nearbyBoxes, broadphasebox, isAddDownCheck: true, isCalcPassable: false, UnknownBlock);
            foreach (ref readonly var box in CollectionsMarshal.AsSpan(nearbyBoxes))
                if (BroadphaseAABBCheck(broadphasebox, box))
                    return false;
            return true;
        }

        void MarkHits()
        {
            isHitRight |= hitNormal.X < 0;
            isHitLeft |= hitNormal.X > 0;
            isHitTop |= hitNormal.Y < 0;
            isHitDown |= hitNormal.Y > 0;
            isHitForward |= hitNormal.Z < 0;
            isHitBack |= hitNormal.Z > 0;
            resultVelocity *= Vector3.One - Vector3.Abs(hitNormal);
        }
    }
}
