/** Where the cloud's services answer. */
import { installation } from '#installation'

const { cloud, portalBase } = installation

/** Base of the cloud database's documents, ending in "/". */
export const documentsBase = `${cloud.firestore}/v1/projects/${cloud.projectId}/databases/(default)/documents/`

export const portalApi = `${portalBase}cms/api.php`
