using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class NetworkManager
{
    /// <summary>Base class of networked objects that are placed once, by their spawner, and have no <see cref="NetworkTransform"/>.</summary>
    public abstract partial class NetworkPredicted : NetworkBehaviour
    {
        [Networked] public partial Vector3 NetworkPosition { get; set; }

        [Networked] public partial Quaternion NetworkRotation { get; set; }

        public Vector3 Position { get => NetworkPosition; set => NetworkPosition = value; }

        public Quaternion Rotation { get => NetworkRotation; set => NetworkRotation = value; }

        public PlayerRef InputAuthority => Object?.InputAuthority ?? default;

        /// <summary>Builds the visible object. Not called on a client that has input authority, which shows its own prediction.</summary>
        protected abstract void OnSpawned(PlayerRef inputAuthority);

        protected override void Spawned()
        {
            if (HasInputAuthority && !HasStateAuthority)
                return;
            Transform.SetPositionAndRotation(NetworkPosition, NetworkRotation);
            OnSpawned(InputAuthority);
        }
    }
}
