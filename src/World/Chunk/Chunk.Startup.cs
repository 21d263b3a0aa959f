using System.Reflection;

namespace Tamberlyn.World;

public sealed partial class Chunk
{
    /// <summary>All instance fields except the neighbor links and the observer count, which survive a reset.</summary>
    static readonly FieldInfo[] resetFields = [.. typeof(Chunk).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => field.Name is not (nameof(neighbors) or nameof(observersCount)))];

    /// <summary>The chunk is in a queue or batch that relies on its flags.</summary>
    bool IsBusy => isTaskProcessingSyncPoint1 || isMesherProcessingSyncPoint2 || isVirtualProcessingSyncPoint3
        || isAddedToMesherList && !WorldHost.Peer.IsHeadless || isAddedToRaycastList || isAddedToVirtualCreate || isAddedToPostUpdate;
}
