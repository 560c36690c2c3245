/** The creatures that come from model files. */
export {
  isModelSpecies,
  loadSpeciesModel,
  ModelCreature,
  modelReady,
  preloadModels,
  sendForCreature,
} from './creatures/model.ts'
